// Tutorials: every step has its row, finds what it points at, can end, and its words fit the bubble.
#include "check/Kitchen.h"
#include "check/Templates.h"
#include "config/game/CD2_1_Guide.h"
#include "engine/text/Font.h"
#include "engine/text/Text.h"
#include "guides/Lessons.h"

namespace {

using Aim = GuideStep::Aim;
using Mark = Enum_CD2_1_Guide_ht;

const std::string table = "Assets/Kitchen/CD/Assets/CD2_1_Guide.asset";
constexpr int FirstLoseTip = 832, LastLoseTip = 862;
// Steps on pages and the map come as long as they are due. These lead to the second one, and are due until that was seen.
constexpr std::pair<int, int> leads[] = {{600, 610},   {950, 970},   {960, 970},   {980, 990},
                                         {1000, 1010}, {1020, 1040}, {1030, 1040}, {1031, 1040}};

const CD2_1_Guide* RowOf(Check& check, int step) {
    auto& rows = check.Rows<CD2_1_Guide>(table);
    auto found = std::ranges::find(rows, Enum_CD2_1_Guide_gt(step), &CD2_1_Guide::gt_enum);
    return found == rows.end() ? nullptr : &*found;
}

std::string_view WhyItCantEnd(const CD2_1_Guide& row) {
    const int id = int(row.gt_enum), c = int(row.c_enum);
    const GuideStep* step = GuideStep::Find(id);
    if ((c == 0 || c == 11 || c == 22) && row.ht_enum == Mark::无) return "it needs a hit button";
    if (step && step->targets.empty() && c != 12 && c != 21) return "without a target it needs 12 or 21";
    if ((step && step->waitsFor) != (c == 31)) return "31 is for the steps that wait for a food";
    if (step && step->doubleTap && (c == 21 || c == 22)) return "a single tap would end it";
    if ((id >= FirstLoseTip && id <= LastLoseTip) != (c == 22)) return "22 is for the tips after a loss";
    return {};
}

const CheckRule ends("Every step of a tutorial has its row and can end", [](Check& check) {
    auto& rows = check.Rows<CD2_1_Guide>(table);
#define NUMBER(name, number) number,
    for (int step : {CD2_1_GUIDE_STEPS(NUMBER)})
        if (step && !RowOf(check, step)) check.Say(table, step, "gt", "the step has no row");
#undef NUMBER
    for (const CD2_1_Guide& row : rows)
        if (std::string_view why = WhyItCantEnd(row); !why.empty()) check.Say(table, row.id, "c", std::string(why));

    std::vector<int> asked = Lessons::Remembered();
    for (const CD2_1_Guide& row : rows) {
        const int id = int(row.gt_enum);
        auto lead = std::ranges::find(leads, id, &std::pair<int, int>::first);
        if (!GuideStep::Find(id)) asked.push_back(lead == std::end(leads) ? id : lead->second);
    }
    for (int step : asked)
        if (std::ranges::none_of(rows, [&](auto& row) { return row.s == 1 && (row.si > 0 ? row.si : int(row.gt_enum)) == step; }))
            check.Say(table, step, "s", "no row saves this step, so it would come for ever");
});

const CheckRule targets("Steps of tutorials find their next step and their targets", CheckRule::Slow, [](Check& check) {
    Ref<Template> scene = LoadTemplate(check, "Assets/Kitchen/KitchenFight/Fight.prefab");
    const Kitchen* kitchen = nullptr; // that of the last trigger
    for (const GuideStep& step : GuideStep::All()) {
        auto need = [&](bool there, std::string_view what, const auto& which) {
            if (!there) check.Say("GuideSteps", step.id, "", fmt::format("there is no {} {}", what, which));
        };
        for (auto& one : Kitchen::All(check))
            if (step.when.moment != GuideStep::Moment::Called && one->world == step.when.level.world &&
                one->number == step.when.level.kitchen)
                kitchen = &*one;
        need(RowOf(check, step.id), "row for step", step.id);
        need(!step.next || GuideStep::Find(step.next), "step", step.next);
        if (!kitchen || !scene) continue;
        need(!step.waitsFor || kitchen->foods.contains(step.waitsFor), "food", step.waitsFor);
        for (const GuideStep::Target& target : step.targets) {
            need(target.aim != Aim::Path || scene->Root().Find(target.path), "node", target.path);
            need(target.aim != Aim::Food || kitchen->foods.contains(target.id), "food", target.id);
            need(target.aim != Aim::Device || kitchen->devices.contains(target.id), "device", target.id);
        }
    }
});

const CheckRule speeches("What the cook says fits her bubble", CheckRule::Slow, [](Check& check) {
    Ref<Template> overlay = LoadTemplate(check, "Assets/Kitchen/UI_Pub/Guide/ym_guide.prefab");
    if (!overlay) return;
    std::set<int> said;
    for (const CD2_1_Guide& row : check.Rows<CD2_1_Guide>(table)) said.insert(row.text);
    for (auto& kitchen : Kitchen::All(check))
        for (const CF1* row : kitchen->Params(Enum_CF1_p::新菜品强引导)) said.insert(row->p4);

    Ref<Node> aside(Node::New("check"));
    aside->SetActive(false);
    Text& text = *overlay->Instantiate(aside.Get())->FindIn<Text>(Search::All);
    std::map<std::string, std::string> fonts = check.Texts().at(9999999).in;
    for (auto& [id, wording] : check.Texts())
        for (auto& [language, words] : wording.in) {
            if (!said.contains(id)) break;
            Font::SetForms(fonts[language]);
            text.SetText(words);
            if (!text.Fits()) check.Say(wording.file, id, language, fmt::format("\"{}\" doesn't fit into the cook's bubble", words));
        }
    Font::SetForms("");
    aside->Destroy();
});

} // namespace
