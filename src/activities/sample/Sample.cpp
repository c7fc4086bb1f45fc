// An event to copy from, which no player meets: at the picnic a full basket of berries brings a gift.
// The smallest event is this file without SampleInLevel.
#include "activities/sample/SampleInLevel.h"
#include "economy/calendar/PopupBase.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "engine/text/Text.h"
#include "foundation/core/YmSingleton.h"
#include "ui/messages/FloatTips.h"
#include "ui/words/TextId.h"
#include "userdata/saves/SaveStore.h"

namespace {

const TextId BasketIsFull{9606013};

// ---------------------------------------------------------------- its save

class SampleSave final : public SaveStore, public YmSingleton<SampleSave> {
public:
    static constexpr int BerriesForTheGift = 24;

    SampleSave() : SaveStore("sample.ndb") {}

    int Berries() { return GetDataBase()->ReadInt("berries"); }
    void SetBerries(int count) { GetDataBase()->WriteInt("berries", count); }
    bool OwesGift() { return Berries() >= BerriesForTheGift; }
    bool Introduced() { return GetDataBase()->ReadBool("introduced"); }
    void SetIntroduced(bool introduced) { GetDataBase()->WriteBool("introduced", introduced); }
};
SampleSave& Save() { return SampleSave::Instance(); }

// ---------------------------------------------------------------- its page

// The basket, with Play until it is full, and then with its gift.
class SamplePopup final : public PopupBase {
    DIALOG(SamplePopup, "Assets/Kitchen/Act_Sample/map/Prefab/Sample.prefab")

    Child<Text> m_Berries{this, "Bg/berries/Text"};
    Child<Node> m_Play{this, "Bg/btn_play"}, m_Get{this, "Bg/btn_get"};
    Tap m_OnPlay{this, "Bg/btn_play", &SamplePopup::OpenActivityLevelPopup};
    Tap m_OnGet{this, "Bg/btn_get", &SamplePopup::OnGet};

    void OnDataAssigned() override {
        m_Berries->SetText(fmt::format("{} / {}", Save().Berries(), SampleSave::BerriesForTheGift));
        m_Play->SetActive(!Save().OwesGift());
        m_Get->SetActive(Save().OwesGift());
    }
    void OnGet() {
        // A round that is over needs no mark, which would hide the next one.
        auto endRound = [this, runs = Config->IsAvailable()] { runs ? Config->SetActivityFinished() : Save().SetBerries(0); };
        auto receipt = Booking::Give("picnic", {.diamonds = 5}, endRound);
        if (!receipt) return;
        OnClose();
        ShowGoods(*receipt);
        PopupManager::Instance().TurnRounds(); // the next round may have waited for this
        PopupEntry::RebuildIcons();
    }
};

// ---------------------------------------------------------------- its entry

class SampleEvent final : public PopupEntry, public SampleInLevel {
    int m_JustPicked = 0; // not shown on the map yet

    bool Serves(std::string_view name) const override { return name == "Sample"; }
    Task<> Open(PopupDataConfig& row, bool automatic) override {
        m_Latch.ShowRedDot = false;
        Save().SetIntroduced(true);
        RefreshIcon();
        return PopupBase::Show<SamplePopup>(row, automatic);
    }

    // ---- its rounds. A gift that is owed holds the next one back, until the map has settled it.
    Round BeforeRestart(PopupDataConfig&) override { return Save().OwesGift() ? Round::StaysClosed : Round::Restarts; }
    void AfterRestart(PopupDataConfig&) override { NewRound(); }
    void OnFinished(PopupDataConfig&) override { Save().SetBerries(0); }
    void OnFinishExpired(PopupDataConfig&) override { NewRound(); }
    void Forget() override { m_JustPicked = 0; }
    int TakeCollectCount(const PopupDataConfig&) override { return std::exchange(m_JustPicked, 0); }
    void NewRound() {
        Save().SetBerries(0);
        Save().SetIntroduced(false);
    }

    // ---- on the map
    bool HeedsDailyLimit(const PopupDataConfig&) const override { return !Save().OwesGift(); }
    bool PopsUp(const PopupDataConfig& row) const override {
        return PopupEntry::PopsUp(row) && (!Save().Introduced() || Save().OwesGift());
    }
    bool KeepsIcon(const PopupDataConfig&) const override { return Save().OwesGift(); }
    bool LeadsToPlay(const PopupDataConfig&) const override { return Save().OwesGift(); }
    IconDot RedDot(const PopupDataConfig&) const override {
        return Save().OwesGift() ? IconDot::Number(1) : IconDot{m_Latch.Update(GetCurrentRankState())};
    }
    int MapReturnOrder() const override { return 100; }
    Task<> OnMapReturn(MapMoment moment, PopupDataConfig* row) override {
        if (!row || !Save().OwesGift()) co_return;
        const bool runs = row->IsAvailable();
        if (moment == MapMoment::Tips && runs) FloatTips::ShowTips(BasketIsFull());
        if (moment == MapMoment::Settlement && !runs) co_await Open(*row, true);
    }

    // ---- for its further roles
    int Berries() const override { return Save().Berries(); }
    std::string Basket() const override { return fmt::format("{}/{}", Berries(), SampleSave::BerriesForTheGift); }
    bool Introduced() const override { return Save().Introduced(); }
    void Pick(int berries) override {
        Save().SetBerries(Save().Berries() + berries);
        m_JustPicked += berries;
    }
    bool AddScore(PopupDataConfig&, int berries) override {
        Pick(berries);
        return true;
    }
};
const PopupEntry::Register<SampleEvent> sample;

} // namespace
