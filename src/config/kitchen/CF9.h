#pragma once
#include "config/levels/RunningLevel.h"
#include "foundation/tables/Table.h"

#include <map>
#include <set>

// Letters: L starts a script, C asks, A acts, E declares. P1 to P10 are the columns; 执行P2 runs row P2, 否则 means "else".
#define CF9_OPS(X) \
    X(L无, 0) \
    X(L自动开始_设备P1_等级P2, 1) \
    X(L点击_设备P1_等级P2, 2) \
    X(C100当前工具处于待机状态_执行P1_否则执行P2, 100) \
    X(C101当前工具处于烹饪熟阶段_执行P1_否则执行P2, 101) \
    X(C102设备P1_任意工具处于待机状态_执行P2_否则执行P3, 102) \
    X(C103设备P1_任意工具处于烹饪熟阶段_执行P2_否则执行P3, 103) \
    X(C104设备P1_所有工具处于待机状态_执行P2_否则执行P3, 104) \
    X(C105设备P1_所有工具处于烹饪熟阶段_执行P2_否则执行P3, 105) \
    X(C106设备P1_有空位_执行P2_否则执行P3, 106) \
    X(C107设备P1_可存放食物P2_执行P3_否则执行P4, 107) \
    X(C108设备P1_可存放沙威玛食物P2_执行P3_否则执行P4, 108) \
    X(C120设备P1_等级P2_执行P3_否则执行P4, 120) \
    X(C121食物P1_等级P2_执行P3_否则执行P4, 121) \
    X(C130如果当前工具_有食物P1_执行P2_否则执行P3, 130) \
    X(C131如果设备P1_有食物P2_执行P3_否则执行P4, 131) \
    X(C132如果当前工具_有食物P1_堆叠数量P2_执行P3_否则执行P4, 132) \
    X(C140如果当前设备任意工具_有食物P1_执行P2_否则执行P3, 140) \
    X(C150如果当前工具食物已经包含解锁的配菜_P1_P2_P3_P4_P5_P6_P7_执行P8_否则执行P9, 150) \
    X(C161如果当前工具_食物包含用户数据P1_值P2_执行P3_否则执行P4, 161) \
    X(A501当前工具烹饪食物P1_时间毫秒P2, 501) \
    X(A502设备P1_烹饪食物P2_时间毫秒P3_烹饪熟食物P4, 502) \
    X(A503清理当前工具中的食物, 503) \
    X(A504清理设备P1_中的食物, 504) \
    X(A505清理设备P1_中的所有食物, 505) \
    X(A506清理设备P1_中的食物P2_次数P3, 506) \
    X(A507当前工具替换食物为P1_堆叠数P2, 507) \
    X(A508设备P1_替换食物为P2_堆叠数P3, 508) \
    X(A509设备P1_中增加食物P2_次数P3, 509) \
    X(A510设备P1_替换食物P2_为P3_堆叠数P4, 510) \
    X(A511设备P1_中食物P2_设置用户数据P3_值P4, 511) \
    X(A512设备P1_替换单个食物P2_为P3_堆叠数P4_成功执行P5_失败执行P6, 512) \
    X(A520当前工具中食物数量扣除_P1, 520) \
    X(A521设备P1_中食物数量扣除_P2, 521) \
    X(A522设备P1_中食物数量按优先级扣除_P2, 522) \
    X(A523设备P1_中食物P2_数量按优先级扣除_P3, 523) \
    X(A550设备P1_按优先级与食物P2合成_没有则新增食物P3, 550) \
    X(A551设备P1_按优先级与食物P2合成或放入P3_成功执行P4_失败执行P5, 551) \
    X(A552设备P1_按优先级替换食物P2_烹饪食物P3_时间毫秒P4_烹饪熟食物P5_成功执行P6_失败执行P7, 552) \
    X(A553设备P1_按优先级替换食物P2_烹饪食物P3_时间毫秒P4_烹饪熟食物P5_P6次_成功执行P7_失败执行P8, 553) \
    X(A561设备P1_强制烹饪食物P2_时间毫秒P3_烹饪熟食物P4, 561) \
    X(A562当前设备强制烹饪食物P1_时间毫秒P2_烹饪熟食物P3, 562) \
    X(A571设备P1_发射食物P2_飞行外观P3_到设备P4_飞行时间毫秒P5, 571) \
    X(A572设备P1_播放烹饪动画持续P2毫秒, 572) \
    X(A591设备P1_切换到准备上菜状态, 591) \
    X(A592当前设备切换到准备上菜状态, 592) \
    X(A595设备P1显示弱引导提示, 595) \
    X(E设备P1_开启可视化逻辑, 9001) \
    X(E设备P1_整体响应, 9002) \
    X(E设备P1_直接产生食物P2, 9003) \
    X(E设备P1_单向关联响应P2, 9004) \
    X(E设备P1_与P2点击动画同步, 9005) \
    X(E设备全部开启可视化逻辑, 9006) \
    X(E食物P1可堆叠数量关联食物P2等级, 9012) \
    X(E食物P1可堆叠数量关联设备P2等级, 9013) \
    X(E食物P1可堆叠数量关联食物P2_等级P3_最大数量P4, 9014) \
    X(E食物P1可堆叠数量关联设备P2_等级P3_最大数量P4, 9015) \
    X(E食物P1特殊渲染_等级_设备P2_设备等级, 9021) \
    X(E食物配菜P1特殊渲染_等级P2_食物P3_食物等级P4, 9022) \
    X(E设备P1_特殊渲染_食物P2_食物等级P3_设备等级P4, 9023) \
    X(E食物P1特殊渲染_等级_食物P2_食物等级, 9024) \
    X(E食物P1特殊渲染_继承食物P2, 9031) \
    X(E食物P1_可随意组合配菜P2_P3_P4_P5_P6_P7_P8_P9, 9041) \
    X(E食物P1不允许参与自动合成逻辑, 9051) \
    X(E食物P1可变为食物P2点击上菜, 9061) \
    X(E食物P1_价格按照已解锁配菜P2_P3_P4_P5_P6_P7_P8_P9_进行计算, 9071) \
    X(E食物P1_关联解锁设备P2_P3_P4_P5_P6, 9072)
NAMED_ENUM(Enum_CF9_op, CF9_OPS)

// A line of a device's script, or a declaration about devices and foods.
struct CF9 {
    int id = 0;
    int e = 0; // 1: the trigger is on; the interpreter clears it when the script failed
    int s = 0;
    Enum_CF9_op op_enum{};
    int oa = 0; // the row that runs next; 0: none
    int p1 = 0, p2 = 0, p3 = 0, p4 = 0, p5 = 0, p6 = 0, p7 = 0, p8 = 0, p9 = 0, p10 = 0;
    void Describe(Fields& f);

    std::array<int, 8> P2to9() const { return {p2, p3, p4, p5, p6, p7, p8, p9}; }
    bool Lists(int food) const; // among p2 to p9

    class Helper;
};

// The script rows by id, and what the declarations make of devices and foods.
class CF9::Helper : public Table<CF9> {
public:
    std::vector<CF9*> ListAuto, ListTouch; // scripts that start by themselves, and on a tap

    CF9* GetConfigById(int id) const { return FindRow(m_Cfg, id); }

    bool IsVisualLogic(int device) const { return m_VisualDeviceEnableAll || Has(Enum_CF9_op::E设备P1_开启可视化逻辑, device); }
    bool IsVisualDeviceTouchAll(int device) const { return Has(Enum_CF9_op::E设备P1_整体响应, device); }
    bool IsVisualDeviceProductFood(int device, int food) const {
        return food > 0 && P2(Enum_CF9_op::E设备P1_直接产生食物P2, device) == food;
    }
    int GetVisualDeviceTouchLink(int device) const { return P2(Enum_CF9_op::E设备P1_单向关联响应P2, device); } // gets its taps
    int GetVisualDeviceTouchLinkSource(int device) const;                                                      // gives it taps
    int GetVisualDeviceTouchAnimationLink(int device) const { return P2(Enum_CF9_op::E设备P1_与P2点击动画同步, device); }

    int GetVisualFoodStackSize(int food, const RunningLevel& level) const; // 0: nothing is declared
    bool IsVisualFoodStackEnable(int food) const;
    bool IsVisualFoodAutoCraft(int food) const { return !Has(Enum_CF9_op::E食物P1不允许参与自动合成逻辑, food); }
    int GetVisualFoodServe(int food) const { return P2(Enum_CF9_op::E食物P1可变为食物P2点击上菜, food); }

    // Looks. None when nothing is declared.
    const CF9* GetVisualFoodRenderer_Lv_DId_DLV(int food) const { return First(Enum_CF9_op::E食物P1特殊渲染_等级_设备P2_设备等级, food); }
    const CF9* GetVisualFoodRenderer_Lv_FId_FLV(int food) const { return First(Enum_CF9_op::E食物P1特殊渲染_等级_食物P2_食物等级, food); }
    const std::vector<const CF9*>* GetVisualFoodRenderer_Lv_FId_DLV(int food) const {
        return All(Enum_CF9_op::E食物配菜P1特殊渲染_等级P2_食物P3_食物等级P4, food);
    }
    const std::vector<const CF9*>* GetVisualDeviceRednerer(int device) const {
        return All(Enum_CF9_op::E设备P1_特殊渲染_食物P2_食物等级P3_设备等级P4, device);
    }
    const CF9* GetVisualFoodExtends(int food) const { return First(Enum_CF9_op::E食物P1特殊渲染_继承食物P2, food); }
    static std::vector<int> GetVisualFoodExtendList(int food); // the parts that it is drawn from, or the food alone

    // Sides that go with a food in any order.
    const CF9* GetVisualFoodSpecialMerge(int food) const { return First(Enum_CF9_op::E食物P1_可随意组合配菜P2_P3_P4_P5_P6_P7_P8_P9, food); }
    const std::vector<const CF9*>* GetVisualSubFoodSpecialMerge(int side) const;
    const CF9* GetVisualFoodSpecialMergeDevice(int food) const { return First(Enum_CF9_op::E食物P1_关联解锁设备P2_P3_P4_P5_P6, food); }

    // The sum of its unlocked sides, where that is declared. `counted` keeps the foods that one sum has met already.
    std::optional<int> GetVisualSubFoodSpecialPrice(const RunningLevel& level, int food, std::set<int>& counted) const;
    static int GetFoodPrice(const RunningLevel& level, int food, std::set<int>& counted);

    void CacheData();

private:
    using Key = std::pair<Enum_CF9_op, int>; // declaration and p1
    bool m_VisualDeviceEnableAll = false;
    std::map<int, CF9*> m_Cfg;
    std::map<Key, std::vector<const CF9*>> m_Declared;
    std::map<int, const CF9*> m_VisualDeviceTouchLinkSource;            // by p2
    std::map<int, std::vector<const CF9*>> m_VisualSubFoodSpecialMerge; // by each side

    const std::vector<const CF9*>* All(Enum_CF9_op op, int p1) const;
    const CF9* First(Enum_CF9_op op, int p1) const;
    bool Has(Enum_CF9_op op, int p1) const { return First(op, p1); }
    int P2(Enum_CF9_op op, int p1) const;
};
