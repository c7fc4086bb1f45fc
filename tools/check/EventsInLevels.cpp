// What the rows of the popup table show around a level is there.
#include "activities/frame/level/Ym_ActFightDrop.h"
#include "activities/frame/level/Ym_Popup_LeftIcon.h"
#include "check/Check.h"
#include "check/Templates.h"
#include "engine/scene/Template.h"

namespace {

const std::string table = "Assets/Kitchen/CD/Assets/PopupDataConfig.asset";

template <class T>
void Expect(Check& check, const PopupColumns& row, std::string_view column, const std::string& key) {
    if (!Assets::Exists(key)) return check.Say(table, row.id, column, fmt::format("there is no {}", key));
    Ref<Template> made = LoadTemplate(check, key);
    if (!made || !made->Root().Get<T>()) check.Say(table, row.id, column, fmt::format("{} is no {}", key, T::ClassName));
}

// A row that shows no tag may use `pn` as a mere name.
const CheckRule rule("Tags and left icons are templates with their components", CheckRule::Slow, [](Check& check) {
    for (const PopupColumns& row : check.Rows<PopupColumns>(table)) {
        if (row.ps1 || row.ps2 || row.ps3) Expect<Ym_ActFightDrop>(check, row, "pn", fmt::format("Assets/Kitchen/{}.prefab", row.pn));
        if (row.pt > 0) Expect<Ym_Popup_LeftIcon>(check, row, "pt11", "Assets/Kitchen/" + row.pt11);
    }
});

} // namespace
