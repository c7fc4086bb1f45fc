#pragma once
#include "config/kitchen/Ym_FightConfig.h"
#include "config/levels/RunningLevel.h"
#include "engine/core/Random.h"
#include "level/control/LevelFlow.h"
#include "level/control/Ym_FightLevelParams.h"
#include "level/rules/LevelId.h"
#include "level/rules/LevelStage.h"
#include "level/rules/LevelWaits.h"
#include "level/rules/Ym_Device.h"
#include "level/rules/Ym_FightCustomerQueue.h"
#include "level/rules/Ym_FightUsingItems.h"
#include "level/scripts/DeviceScripts.h"

class Ym_Customer;
class Ym_FightLvMono;
class Ym_FightMono;
class Ym_FightOrder;

// A food of the level, and its level in it.
struct Ym_FoodCfg {
    int Id = 0, Lv = 0;
};

// The live state of one level. A new one is made for every start; nothing of it is saved.
class Ym_FightDataManager final : public RunningLevel {
public:
    static constexpr std::size_t Places = 4;
    static constexpr float CreditSeconds = 0.4f; // from a served dish to the goal

    Ym_FightDataManager(Ym_FightConfig& config, LevelId id, LevelType type, std::uint64_t seed)
        : Id(id), Type(type), Chance(seed), m_Config(config) {}
    ~Ym_FightDataManager() override;

    // False, and a logged line, when the tables can't give this level.
    bool Init(const CF2_1* lvConfig, const Ym_FightLevelParams& levelParams);
    void SetFightMono(Ym_FightMono* scene);
    LevelStage* Stage() const;   // the scene as the rules know it; none once it is gone
    Ym_FightMono* Scene() const; // all of it, for views and lessons
    Ym_FightLvMono* Kitchen() const;
    Ym_FightConfig& Tables() const { return m_Config; }
    const std::vector<Ref<Ym_Device>>& Devices() const { return m_DeviceList; } // every loop runs in this order
    const std::vector<Ym_FoodCfg>& Foods() const { return m_FoodList; }

    // ---- devices and foods of the level
    Ym_Device* GetDeviceById(int id) const;
    int GetDeviceLvById(int device) const override;
    int GetFoodLvById(int food) const override;
    Ym_FightConfig* Config() const override { return &m_Config; }
    void SetDeviceLvById(int id, int lv); // joins, or is raised; never lowered
    void SetFoodLvById(int id, int lv);

    // ---- steps
    void OnUpdateFighting(float dt);
    void OnUpdatePause();
    void OnUpdateFighEnd(float dt);
    Task<> OfferSecondChance();

    // ---- customers
    void CustomerStandBy(); // one has taken its place
    void OnInitCustomerBeforeStartFight(int positionId, int patience, std::array<int, 3> foods);
    void OnTriggerServeOrderCompleted(float patience, float patienceMax);
    void AllCustomerLeave();
    void ResetCustomerPatience();
    bool IngnoreCondition() const; // the level is ending anyway
    bool IsTimeLeft() const;
    bool IsWin() const { return m_CurrentTargetValue >= m_CurrentTargetValueMax; }

    // ---- serving
    Ym_Customer* CustomerForServeFood(int foodId) const;   // of those who want it, the least patient
    void OnTriggerServeFood(int foodId, const Node* icon); // what it earns flies up from its icon
    void OnTriggerServeFoodGood(const Node* icon);
    void OnTriggerComboCoin(int coin);
    int GetFoodPriceById(int id) const;
    void OnDoubleCoin();                                                                                  // also what is still in flight
    void GMSetCurrentTargetValue(int value) { m_CurrentTargetValue = m_CurrentTargetValueDelay = value; } // for developers

    // ---- where foods go
    Ym_DeviceTool* OnGenerateFood(Ym_DeviceTool* tool, Ym_Food& food);
    Ym_DeviceTool* OnGenerateNewFood(Ym_DeviceTool* tool, int foodId);
    Ym_DeviceTool* OnDoRecipeWithoutTool(int foodId); // what it becomes without a device goes onto a dish
    void OnInitFoodBeforeStartFight(int deviceId, int foodId);
    Ym_DeviceTool* FindDeviceTool(int id) const;
    Ym_Food* FindFood(int id) const;
    std::vector<Ym_DeviceTool*> GetDeviceToolsWhereHaveFood(int foodId) const;
    std::vector<Ym_DeviceTool*> GetDeviceToolsProductFood(int foodId) const;
    void PlayFoodSound(int foodId) const;

    void CountAct(YmEnum_ActCollectType type, int count, const Node* icon); // for activities that collect here
    int GetActDataCount(Ym_FightActType type) const;
    std::string Describe() const; // for the log, when something takes too long

    // ---------------------------------------------------------------- what views, reports and lessons read
    const LevelId Id;
    const LevelType Type;
    Random Chance; // the level's own stream: a new sparkle never changes who comes and what they order
    LevelWaits Waits;
    Ym_FightUsingItems Items;
    Ym_FightCustomerQueue Queue{*this};
    DeviceScripts Scripts{*this};
    std::vector<Ym_FightActData> ActDataList;
    Ym_FightTestData Figures;

    // ---- tables in force
    const CF2_1* LevelCfg = nullptr;
    const std::vector<const CF2_2*>* LevelCfgDetailList = nullptr;
    const CF1* CfgMode2 = nullptr;                                      // arrivals
    const CF1::Helper::Groups *CfgMode3 = nullptr, *CfgMode4 = nullptr; // customers in a fixed order, and drawn ones
    const std::vector<const CF1*>*m_FoodGuide1List = nullptr, *m_FoodGuide2List = nullptr;

    // ---- numbers of the level
    int Combo3Coin = 10, Combo4Coin = 15, Combo5Coin = 15;
    int CookPriceFood = 10, CookPriceGood = 10; // of a dish, of a like
    float FirstCustomerSeconds = 0;
    int CustomerSpeedMin = 10, CustomerSpeedMax = 10;
    int PatienceSeconds = 0, PatienceGoodSeconds = 0, PatienceFoodSeconds = 0;
    bool PatienceOverflow = false;
    int Cook2TimeSeconds = 0;
    float ComboSecondsAdd = 0;

    // ---- how far it is
    int m_CurrentModeValueInt = 0, m_RealModeValue = 0; // customers still to come; not yet at their place
    float m_CurrentModeValueFloat = 0;                  // seconds left
    int m_CurrentTargetValue = 0, m_CurrentTargetValueDelay = 0, m_CurrentTargetValueMax = 0; // credited; with what still flies
    int m_CurrentBasicCoin = 0, m_CurrentCoinCombo = 0;                                       // paid at a win
    int m_RetryCount = 0;                                                                     // continues used
    std::vector<Ref<Ym_Customer>> CustomerListInFight;
    int m_CurrentCreateCustomerCount = 0;
    float m_CurrentFightTick = 0; // seconds played

private:
    using Recipes = std::vector<const CF5*>;

    Ym_FightConfig& m_Config;
    Ref<Ym_FightMono> m_FightMono;
    std::vector<Ref<Ym_Device>> m_DeviceList;
    std::vector<Ym_FoodCfg> m_FoodList;

    const CF1* CfgMode1 = nullptr; // patience
    int CookPriceExAdd = 0;        // what an eased level adds to a dish
    float CustomerOrderTriggerCD = 2, CustomerOrderTriggerPatience = 0;
    float m_DelayRetryTick = 0; // since the last second chance
    float m_CurrentModeWaitingSeconds = 0, m_CustomerUpdateDelay = 0;
    std::vector<int> m_FreePlaces; // at the counter
    int m_SoundCount = 0;
    bool m_TriggerNextCustomer = false;
    float m_TriggerNextCustomerTick = 0, m_TriggerNextCustomerTickTimer = 0, m_WaitNextCustomerTimer = 0;
    std::vector<int> m_CreditsInFlight; // the oldest first

    bool Fail(std::string_view text, std::string_view where) const; // the table and its row
    bool InitPrices();
    bool InitLevel(const CF2_1* lvConfig);
    bool InitDifficulty();
    bool InitDevices();
    void ApplyPatience(int seconds);
    void ApplyDifficulty(const Ym_DynamicDifficultyData& data);

    bool UpdateCustomers(float dt); // false while somebody comes or waits
    void CheckArrival(float dt);
    bool CallsNextCustomer(float dt);
    void CheckEnd(bool over);
    void OnLanded();
    void OnUseItemTryagain(const LevelContinue& paid);
    void Credit(int value, const Node* icon); // lands after its flight

    Recipes FindRecipe(int foodId, int deviceId) const;
    Ym_DeviceTool* OnDoRecipe(int foodId, const Recipes& recipes, Ym_DeviceTool* tapped);
    Ym_DeviceTool* OnDoFoodMerge(int foodId);
    int PriceOf(int rootId, int id, int depth, std::set<int>& counted) const;
};
