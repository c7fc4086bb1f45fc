#pragma once
#include "foundation/core/YmSingleton.h"
#include "foundation/tables/Table.h"

#include <map>

// The kind of a guide.
#define CD2_1_GUIDE_KINDS(X) \
    X(强制引导, 0)    /* forced */ \
    X(触发引导, 1)    /* triggered */ \
    X(新菜品引导, 11) /* new dish */
NAMED_ENUM(Enum_CD2_1_Guide_gi, CD2_1_GUIDE_KINDS)

// Steps of the tutorials. A name holds its number, then what the step shows.
#define CD2_1_GUIDE_STEPS(X) \
    X(空, 0) \
    X(_10_文本介绍, 10) \
    X(_11_点击薄饼原材料, 11) \
    X(_20_提示观看薄饼制作过程_1, 20) \
    X(_30_提示点击完成好的薄饼_1, 30) \
    X(_40_提示点击薄饼上菜, 40) \
    X(_50_提示点击咖啡上菜, 50) \
    X(_60_高亮UI栏上金币, 60) \
    X(_62_点击关前弹窗_开始_, 62) \
    X(_70_提示点击薄饼面糊, 70) \
    X(_80_提示观看薄饼制作过程_2, 80) \
    X(_82_提示点击完成好的薄饼_2, 82) \
    X(_90_提示点击奶油, 90) \
    X(_100_提示点击薄饼加奶油, 100) \
    X(_110_弱高亮UI栏上的人数数量, 110) \
    X(_120_引导点击宝箱, 120) \
    X(_150_点击关前弹窗_升级_按钮, 150) \
    X(_160_高亮菜品的属性_方形高亮区_1, 160) \
    X(_162_点击薄饼机升级, 162) \
    X(_170_点击左侧薄饼盘, 170) \
    X(_180_点击薄饼盘升级, 180) \
    X(_210_高亮UI栏盘子, 210) \
    X(_220_高亮_升级_按钮, 220) \
    X(_221_高亮菜品的属性_在此关及之前只要点击了金币属性菜品都可以触发_若提前触发则此引导不展示, 221) \
    X(_223_确定面糊升级, 223) \
    X(_230_高亮战斗界面UI栏上的_时间, 230) \
    X(_240_高亮战斗界面UI栏上的_点赞, 240) \
    X(_250_高亮顾客耐心条上的点赞, 250) \
    X(_260_高亮快要烤糊的薄饼_展示烤糊过程, 260) \
    X(_270_双击薄饼, 270) \
    X(_280_双击制作好的食物, 280) \
    X(_290_连击引导文本, 290) \
    X(_300_高亮连击倒计时图标, 300) \
    X(_310_点击薄饼加弱高亮连击倒计时图标, 310) \
    X(_320_点击奶油加弱高亮连击计时图标, 320) \
    X(_330_点击咖啡加弱高亮连击计时图标, 330) \
    X(_340_高亮顾客需求栏_展示连击数, 340) \
    X(_350_高亮额外金币, 350) \
    X(_360_点击地图页面第11关的关卡按钮, 360) \
    X(_370_弱高亮关前弹窗钥匙按钮, 370) \
    X(_380_点击关前开始按钮, 380) \
    X(_390_点击不糊厨具_1, 390) \
    X(_400_高亮战斗界面UI栏上的限制条件_烤糊_1, 400) \
    X(_420_高亮战斗界面UI栏上的限制条件_扔垃圾, 420) \
    X(_440_高亮第一天奖励, 440) \
    X(_450_点击肉饼, 450) \
    X(_460_高亮肉饼制作过程, 460) \
    X(_470_点击制作完成的肉饼, 470) \
    X(_480_点击配菜_番茄片, 480) \
    X(_490_点击汉堡上菜, 490) \
    X(_500_点击可乐上菜, 500) \
    X(_510_提示糖果的作用_高亮一个生气的顾客需求栏, 510) \
    X(_520_点击糖果, 520) \
    X(_540_先播放解锁动画_提示立即烹饪道具作用, 540) \
    X(_542_高亮生气的限制条件, 542) \
    X(_560_提示蛋糕的作用_高亮两个生气的顾客需求栏, 560) \
    X(_570_点击蛋糕, 570) \
    X(_580_先播放解锁动画_提示双倍收入道具作用, 580) \
    X(_600_提示点击头像, 600) \
    X(_610_介绍头像功能, 610) \
    X(_630_点击地图上餐厅2首次出现粉色关卡, 630) \
    X(_640_提示魔法棒的作用, 640) \
    X(_650_点击魔法棒, 650) \
    X(_660_先播放解锁动画_提示自动上菜道具作用, 660) \
    X(_700_高亮被扔掉的食物, 700) \
    X(_710_高亮限制条件_垃圾桶, 710) \
    X(_720_高亮二次机会道具图标_1, 720) \
    X(_722_点击二次机会道具_使用按钮_1, 722) \
    X(_730_高亮煮糊的食物, 730) \
    X(_740_高亮限制条件_烤糊, 740) \
    X(_750_高亮二次机会道具图标_2, 750) \
    X(_752_点击二次机会道具_使用按钮_2, 752) \
    X(_760_高亮生气的顾客, 760) \
    X(_770_高亮限制条件_生气, 770) \
    X(_780_高亮二次机会道具图标_3, 780) \
    X(_782_点击二次机会道具_使用按钮_3, 782) \
    X(_790_高亮未达到目标的UI栏_1, 790) \
    X(_800_高亮加3顾客道具, 800) \
    X(_802_点击加3顾客_使用按钮, 802) \
    X(_810_高亮未达到目标的UI栏_2, 810) \
    X(_820_高亮加30秒道具, 820) \
    X(_822_点击加30秒道具_使用按钮, 822) \
    X(_830_双击烤糊后的食物, 830) \
    X(_832_弱点击失败界面_升级按钮, 832) \
    X(_840_高亮关卡弹窗道具_超级炊具, 840) \
    X(_850_高亮关卡弹窗道具_双倍收入, 850) \
    X(_860_高亮关卡弹窗道具_立即烹饪, 860) \
    X(_862_高亮关卡弹窗道具_自动上菜, 862) \
    X(_870_高亮体力一栏, 870) \
    X(_880_高亮限制条件_垃圾桶_1, 880) \
    X(_890_高亮限制条件_烤糊_2, 890) \
    X(_900_高亮限制条件_生气_3, 900) \
    X(_910_点击世界按钮, 910) \
    X(_930_高亮餐厅介绍弹窗中金币, 930) \
    X(_940_点击右下角关卡按钮, 940) \
    X(_950_高亮主界面积分条, 950) \
    X(_960_高亮Savora金券图标及当前展示的一排付费奖励, 960) \
    X(_970_点击免费0级奖励, 970) \
    X(_980_高亮礼盒进度条, 980) \
    X(_990_点击右下角关卡按钮, 990) \
    X(_1000_点击每日任务图标, 1000) \
    X(_1010_高亮积分条及任务板上的积分, 1010) \
    X(_1020_点击开宝箱活动图标, 1020) \
    X(_1030_点击开始弹窗上的铜券, 1030) \
    X(_1031_高亮活动主界面进度条, 1031) \
    X(_1040_高亮活动主界面的宝箱, 1040) \
    X(_1050_高亮3个果汁瓶和积分数UI, 1050) \
    X(_1060_高亮奖励进度条和奖励UI, 1060) \
    X(_1070_高亮积分数UI, 1070) \
    X(_1080_高亮果汁瓶放对后的正确位置, 1080) \
    X(_1090_高亮果汁瓶放错后的错误位置, 1090)
NAMED_ENUM(Enum_CD2_1_Guide_gt, CD2_1_GUIDE_STEPS)

// How the guide's character stands.
#define CD2_1_GUIDE_POSES(X) \
    X(举手, 0) /* hand raised */ \
    X(思考, 1) /* thinking */ \
    X(抱胸, 2) /* arms folded */
NAMED_ENUM(Enum_CD2_1_Guide_fa, CD2_1_GUIDE_POSES)

#define CD2_1_GUIDE_BACKGROUNDS(X) \
    X(背景亮, 0)    /* bright */ \
    X(背景暗_浅, 1) /* dimmed a little */ \
    X(背景暗_深, 2) /* dimmed */
NAMED_ENUM(Enum_CD2_1_Guide_b, CD2_1_GUIDE_BACKGROUNDS)

#define CD2_1_GUIDE_HIGHLIGHTS(X) \
    X(无, 0)             /* none */ \
    X(高亮, 1)           /* highlight */ \
    X(高亮_粉笔圈, 2)    /* with a chalk circle */ \
    X(高亮_粉笔圈_手, 3) /* with a chalk circle and a hand */ \
    X(粉笔圈_手, 4)      /* chalk circle and hand */ \
    X(手, 5)             /* hand */ \
    X(粉笔圈, 6)         /* chalk circle */
NAMED_ENUM(Enum_CD2_1_Guide_ht, CD2_1_GUIDE_HIGHLIGHTS)

// How a step goes on to the next.
#define CD2_1_GUIDE_ENDS(X) \
    X(点击引导区, 0)                           /* tap the guided area */ \
    X(暂停游戏等待点击引导区, 11)              /* pause, wait for a tap on the area */ \
    X(暂停游戏等待点击任意位置, 12)            /* pause, wait for any tap */ \
    X(点击任意位置继续引导, 21)                /* any tap goes on */ \
    X(点击引导区继续引导_任意位置关闭引导, 22) /* a tap on the area goes on, elsewhere closes */ \
    X(等待完成后自动下一个引导, 31)            /* goes on by itself */
NAMED_ENUM(Enum_CD2_1_Guide_c, CD2_1_GUIDE_ENDS)

// How a step of a tutorial looks, and how it goes on.
struct CD2_1_Guide {
    int id = 0;
    Enum_CD2_1_Guide_gi gi_enum{};
    Enum_CD2_1_Guide_gt gt_enum{}; // the step
    int text = 0;
    int s = 0;  // 1: a finished step is remembered
    int si = 0; // under this step's number; below 1: under its own
    Enum_CD2_1_Guide_fa fa_enum{};
    Enum_CD2_1_Guide_b b_enum{};
    Enum_CD2_1_Guide_ht ht_enum{};
    Enum_CD2_1_Guide_c c_enum{};
    void Describe(Fields& f);
};

class CD2_1_Guide_Helper : public YmSingleton<CD2_1_Guide_Helper> {
public:
    const std::vector<CD2_1_Guide>* data = nullptr;

    void CacheData(const std::vector<CD2_1_Guide>& rows);
    const CD2_1_Guide* GetCD10_GuideById(Enum_CD2_1_Guide_gt step) const { return FindRow(m_Cached_CD10_Guide, step); }
    void ClearData() { m_Cached_CD10_Guide.clear(); }

private:
    std::map<Enum_CD2_1_Guide_gt, const CD2_1_Guide*> m_Cached_CD10_Guide;
};
