#include "level/display/Ym_FightStory.h"

#include "engine/draw/Afterimage.h"
#include "engine/frame/Time.h"
#include "engine/scene/Template.h"
#include "foundation/core/Lists.h"
#include "foundation/tables/TextAsset.h"

static const AssetKey stories("Assets/Kitchen/KitchenFight/CD/CD2_2.json");

Task<> Ym_FightStory::InitStory() {
    CD2_2::Helper& table = CD2_2::Helper::DataInstance();
    if (!table.data.empty()) co_return;
    Ref<TextAsset> text = co_await TextAsset::Load(stories);
    if (text && table.data.empty() && table.LoadJsonFromString(text->Text(), stories)) table.CacheData();
}

void Ym_FightStoryItem::Init(const CD2_2& cfg, const Ym_PopSprites& portraits) {
    Bind(*GetNode());
    auto show = [](YmUILangText& text, const std::string& words) {
        if (auto id = ReadNumber(words)) text.OnSetLanCfgId(*id);
        else text.SetText(words);
    };
    show(*m_Title, cfg.rid);
    show(*m_Text, cfg.sid);
    m_icon->SetPicture(portraits.GetSpriteByName(std::to_string(cfg.hid)));
}

// ---------------------------------------------------------------- line by line

Completion<> Ym_FightStory::StartStory(const Lines& lines) {
    Bind(*GetNode());
    m_Prefab->SetActive(false);
    GetNode()->SetActive(true);
    for (auto old = m_Content->Children(); auto& line : old) line->Destroy();
    StoryList = lines;
    m_ShowCompletedButton = false;
    const Completion<> completed = m_Completed = {};
    ShowStory(0);
    return completed;
}

void Ym_FightStory::ShowStory(int index) {
    if (index >= int(StoryList.size())) return Stop();
    const CD2_2& row = *StoryList[index];
    if (row.d_enum != Enum_CD2_2_d::自动) CurrentDir = row.d_enum;
    else if (index == 0) CurrentDir = Enum_CD2_2_d::左;
    else if (row.rid != StoryList[index - 1]->rid) CurrentDir = CurrentDir == Enum_CD2_2_d::左 ? Enum_CD2_2_d::右 : Enum_CD2_2_d::左;
    CurrentIndex = index;
    bool left = CurrentDir == Enum_CD2_2_d::左;
    Node& line = Append(left ? *m_Left : *m_Right, {left ? -50 : 50, -LineHeight * float(index) - 100}, LineHeight * float(index) + 380);
    auto* item = line.GetOrAdd<Ym_FightStoryItem>();
    item->Init(row, *m_Sprites);
    item->Play(CurrentDir);
    m_Tap2Continue->SetActive(true);
}

void Ym_FightStory::ShowCompletedButton() {
    m_Tap2Continue->SetActive(false);
    m_ShowCompletedButton = true;
    float height = m_CompletedButton->Size().y + 400 + LineHeight * float(CurrentIndex);
    Node& button = Append(*m_CompletedButton, {0, (float(CurrentIndex) + 1.75f) * -LineHeight - 100}, height);
    button.Find("btn")->GetOrAdd<YmUIButton>()->SetTouchedCallBack([this] { Stop(); });
}

Node& Ym_FightStory::Append(const Node& source, glm::vec2 at, float height) {
    Node* copy = Copy(source, m_Content);
    Rect rect = copy->GetRect();
    rect.position = at;
    copy->SetRect(rect);
    copy->SetActive(true);
    m_Content->SetSize({m_Content->Size().x, std::max(height, m_Content->Parent()->Size().y)});
    m_MoveScrollView = true;
    return *copy;
}

void Ym_FightStory::OnClick() {
    if (m_MoveScrollView || m_ShowCompletedButton) return;
    if (CurrentIndex + 1 < int(StoryList.size())) ShowStory(CurrentIndex + 1);
    else ShowCompletedButton();
}

void Ym_FightStory::Stop() {
    Afterimage::Leave(*GetNode(), Afterimage::Way::Fades);
    GetNode()->SetActive(false);
    m_Completed.Set();
}

void Ym_FightStory::Update() {
    if (!m_MoveScrollView) return;
    float place = m_ScrollRect->NormalisedPosition().y; // 0 is the lower end
    place -= place * std::clamp(10 * Time::Delta(), 0.f, 1.f);
    m_MoveScrollView = place > 0.001f;
    m_ScrollRect->SetNormalisedPosition({0, m_MoveScrollView ? place : 0});
}
