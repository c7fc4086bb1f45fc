#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/input/Input.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/Image.h"
#include "engine/layout/LayoutGroup.h"
#include "engine/layout/ScrollView.h"
#include "engine/scene/Scene.h"
#include "engine/text/Text.h"
#include "ui/lists/Ym_ScrollPage.h"
#include "ui/lists/YmScrollPageView.h"
#include "ui/lists/YmScrollView.h"
#include "ui/widgets/Ym_GuideMaskImage.h"
#include "ui/widgets/YmProgressBarImage.h"

#include <gtest/gtest.h>

namespace {

class ListTest : public testing::Test {
protected:
    static Node* Box(const char* name, Node* parent, Rect rect) {
        Node* node = Node::New(name, parent);
        node->SetRect(rect);
        return node;
    }
};

TEST_F(ListTest, GroupsPlaceTheirChildren) {
    Node* root = Box("root", nullptr, {.extra = {500, 300}});
    auto* group = root->Add<LayoutGroup>();
    group->m_Left = 20, group->m_Spacing = 10;
    Node* a = Box("a", root, {.extra = {100, 50}});
    Node* hidden = Box("hidden", root, {.extra = {100, 50}});
    Node* b = Box("b", root, {.pivot = {0, 0}, .extra = {60, 100}});
    hidden->SetActive(false);
    struct Case {
        int align;
        glm::vec2 a, b;
    } cases[] = {
        {0, {-180, 125}, {-120, 50}}, // upper left: a's middle, b's lower left corner
        {4, {-25, 0}, {35, -50}},
        {8, {130, -125}, {190, -150}},
    };
    for (auto& [align, placeA, placeB] : cases) {
        group->SetAlign(align);
        Layout::Now(*root);
        EXPECT_EQ(glm::vec2(a->Position()), placeA) << align;
        EXPECT_EQ(glm::vec2(b->Position()), placeB) << align;
    }

    group->m_Shrink = true;
    for (auto [width, scale] : {std::pair(95, 0.5f), std::pair(500, 1.f)}) {
        root->SetSize({width, 300});
        Layout::Now(*root);
        EXPECT_EQ(root->Scale().x, scale);
    }

    // A column that takes the size of its rows, within the call, also while it's inactive.
    root->SetActive(false);
    Node* column = Box("column", root, {.extra = {10, 10}});
    auto* rows = column->Add<LayoutGroup>();
    rows->m_Vertical = rows->m_FitWidth = rows->m_FitHeight = true;
    rows->m_Top = 5;
    for (int i = 0; i < 3; ++i) Box("row", column, {.extra = {80.f + i, 30}});
    Layout::Now(*root);
    EXPECT_EQ(column->Size(), glm::vec2(82, 95));
    EXPECT_GT(b->Position().x, 0);
    group->SetEnabled(false);
    a->SetPosition(glm::vec2(7, 7));
    column->Child(0)->SetSize({200, 30});
    Layout::Now(*root);
    EXPECT_EQ(glm::vec2(a->Position()), glm::vec2(7, 7));
    EXPECT_EQ(column->Size().x, 200);
}

class Row : public YmScrollViewItem {};

TEST_F(ListTest, RowsShareAFewNodes) {
    Node* view = Box("view", nullptr, {.extra = {600, 400}});
    Node* viewport = Box("Viewport", view, {.pivot = {0.5f, 1}, .extra = {600, 400}});
    Node* content = Box("Content", viewport, {.anchorMin = {0.5f, 1}, .anchorMax = {0.5f, 1}, .pivot = {0.5f, 1}, .extra = {600, 0}});
    Node* prefab = Box("row", view, {.extra = {200, 100}});
    prefab->SetActive(false);
    Ref<YmObjectPool> pool(new YmObjectPool);
    pool->Init(prefab);
    auto config = [&](int cells, int top, int bottom) {
        Ref<YmScrollViewItemConfig> made(new YmScrollViewItemConfig);
        made->CellCount = cells, made->Top = top, made->Bottom = bottom, made->Width = 200, made->Height = 100;
        made->SetObjectPool(pool.Get());
        return made;
    };
    auto* list = view->Add<YmScrollView>();
    auto fill = [&](std::vector<std::pair<Ref<YmScrollViewItemConfig>, int>> groups) {
        std::vector<Ref<Row>> rows;
        list->Init();
        for (auto& [cfg, count] : groups) {
            for (int i = 0; i < count; ++i) {
                rows.emplace_back(new Row);
                rows.back()->Cfg = cfg;
                list->AddItem(rows.back().Get());
            }
        }
        list->OnCountItems();
        list->OnUpdateItems(true);
        return rows;
    };
    auto three = config(3, 28, 10), none = config(0, 5, 5);
    auto rows = fill({{three, 7}});
    EXPECT_EQ(content->Size().y, 338);
    EXPECT_EQ(glm::vec2(rows[4]->x, rows[4]->y), glm::vec2(0, -178));
    rows = fill({{three, 7}, {none, 1}});
    EXPECT_EQ(none->CellCount, 1);
    EXPECT_EQ(rows[7]->y, -338 - 5 - 50);

    rows = fill({{three, 500}});
    auto scrollTo = [&](float y) {
        content->SetPosition(glm::vec2(0, y));
        Frame::Steps(3);
    };
    for (float y = 0; y < 400; y += 90) scrollTo(y);
    int nodes = content->ChildCount();
    EXPECT_LE(nodes, 3 * 7);
    for (float y = 400; y < 12000; y += 90) scrollTo(y);
    EXPECT_EQ(content->ChildCount(), nodes);
    EXPECT_EQ(rows[0]->LinkedObject(), nullptr);
    scrollTo(0);
    ASSERT_TRUE(rows[0]->LinkedObject());
    EXPECT_EQ(rows[0]->LinkedObject()->Name(), "_0");

    view->Destroy(); // the popup goes, its pool stays with somebody
    EXPECT_EQ(pool->Size(), 0);
    EXPECT_EQ(pool->Get(), nullptr);
}

TEST_F(ListTest, PagesRestInTheMiddle) {
    Node* view = Box("view", nullptr, {.extra = {1080, 500}});
    Node* content = Box("Content", view, {.anchorMin = {0, 0.5f}, .anchorMax = {0, 0.5f}, .pivot = {0, 0.5f}, .extra = {100, 500}});
    for (int i = 0; i < 3; ++i) Box("page", content, {.extra = {600, 400}});
    auto* scroll = view->Add<ScrollView>();
    scroll->m_Content = Ref<Node>(content);
    scroll->m_Horizontal = true, scroll->m_Vertical = false;
    view->SetActive(false);
    auto* pages = view->Add<YmScrollPageView>();
    pages->gridSpace = 40;
    pages->isSnap = pages->isScale = true;
    view->SetActive(true);
    EXPECT_EQ(content->Size().x, 2360);
    EXPECT_EQ(content->Child(0)->GetRect().position.x, 240);
    EXPECT_NEAR(content->Child(1)->Scale().x, 1 - 0.5f * 0.6373f, 0.01f); // 640 of 1080 away from the middle

    std::vector<int> ends;
    pages->OnScrollEndDrag = [&](int page) { ends.push_back(page); };
    PointerEvent event;
    pages->OnBeginDrag(event);
    pages->SetPosition({-500, 0});
    pages->OnEndDrag(event);
    Frame::For(1);
    EXPECT_EQ(ends, std::vector<int>{1});
    EXPECT_NEAR(scroll->Offset().x, -640, 0.01f);
    pages->OnBeginDrag(event);
    pages->SetPosition({400, 0}); // far beyond the first page
    pages->OnEndDrag(event);
    Frame::For(1);
    EXPECT_EQ(ends.back(), 0);
    pages->SetPosition({-640, 0});
    const Completion<> first = pages->MoveToPageIndex(1);
    Frame::Step();
    EXPECT_TRUE(first.Done());
    const Completion<> second = pages->MoveToPageIndex(2);
    EXPECT_FALSE(second.Done());
    Frame::For(3);
    EXPECT_TRUE(second.Done());
    EXPECT_NEAR(scroll->Offset().x, -1280, 1.1f);

    pages->MoveToPageIndex(0);
    Frame::Steps(5);
    Events::Execute(view, event, &BeginDragHandler::OnBeginDrag); // a finger takes over
    Frame::Step();
    Events::Execute(view, event, &EndDragHandler::OnEndDrag);
    Frame::For(2);
    EXPECT_NEAR(scroll->Offset().x, -1280, 0.01f);
    event.scroll = {0, 1};
    Events::Execute(view, event, &ScrollHandler::OnScroll);
    Frame::For(3);
    EXPECT_NEAR(scroll->Offset().x, -640, 1.1f) << "a page for a notch of the wheel";

    view->SetSize({1480, 500}); // the window has changed
    Frame::Step();
    EXPECT_NEAR(content->Child(1)->GetRect().position.x + 300 + scroll->Offset().x, 740, 1.1f);
}

TEST_F(ListTest, ASwipeTurnsThePage) {
    Node* view = Box("view", nullptr, {.extra = {600, 400}});
    Node* content = Box("Content", view, {.anchorMin = {0, 0.5f}, .anchorMax = {0, 0.5f}, .pivot = {0, 0.5f}, .extra = {2400, 400}});
    for (int i = 0; i < 4; ++i) Box("page", content, {.extra = {600, 400}})->SetActive(i < 3);
    auto* scroll = view->Add<ScrollView>();
    scroll->m_Content = Ref<Node>(content);
    scroll->m_Horizontal = true, scroll->m_Vertical = scroll->m_Elastic = false;
    auto* pager = view->Add<Ym_ScrollPage>();
    pager->m_Content = Ref<Node>(content);
    pager->CellSize = 600;
    pager->Init();
    struct Case {
        float speed;
        int page;
    } cases[] = {{-601, 1}, {-600, 1}, {600, 1}, {-1000, 2}, {-1000, 2} /* the fourth is off */, {601, 1}, {900, 0}, {900, 0}};
    for (auto& [speed, page] : cases) {
        PointerEvent event;
        pager->OnBeginDrag(event);
        event.delta.x = speed * Time::Delta();
        if (Time::Delta() == 0) Frame::Step(), event.delta.x = speed * Time::Delta();
        pager->OnDrag(event);
        pager->OnEndDrag(event);
        EXPECT_EQ(pager->CurrentIndex, page) << speed;
        Frame::For(0.3f);
        EXPECT_EQ(scroll->Offset().x, -600 * page);
    }
    PointerEvent event;
    event.scroll = {0, -1};
    Events::Execute(view, event, &ScrollHandler::OnScroll);
    Frame::For(0.3f);
    EXPECT_EQ(scroll->Offset().x, -600);
}

TEST_F(ListTest, BarsArriveExactly) {
    Node* node = Box("bar", nullptr, {.extra = {20, 30}});
    node->Add<Image>();
    auto* bar = node->Add<YmProgressBarImage>();
    bar->Min = 20, bar->Max = 220;
    bar->SetPercent(150, true);
    EXPECT_EQ(node->Size(), glm::vec2(320, 30));
    bar->SetPercent(0, true);
    bar->SetPercent(50);
    Time::SetScale(0); // a frame without length must not decide the pace
    Frame::Steps(3);
    Time::SetScale(1);
    Frame::Step();
    EXPECT_NEAR(node->Size().x, 20 + 100 / 60.f, 0.01f);
    Frame::Steps(60);
    EXPECT_EQ(node->Size().x, 120);
}

TEST_F(ListTest, HolesFollowWhatTheyShow) {
    Node* canvas = Node::New("canvas");
    canvas->Add<Canvas>();
    Node* button = Box("button", canvas, {.position = {100, 50}, .extra = {120, 80}});
    Node* node = Box("mask", canvas, {.anchorMin = {0, 0}, .anchorMax = {1, 1}});
    node->Add<Image>()->m_Colour = {0, 0, 0, 0};
    auto* mask = node->Add<Ym_GuideMaskImage>();
    mask->AddHighlight(button, Ym_GuideTargetType::圆角矩形, true, 0, 0);
    mask->SetAlpha(0.65f);
    Frame::Step();
    EXPECT_FLOAT_EQ(node->Get<Image>()->m_Colour.a, 0.08f);
    ASSERT_EQ(mask->Highlights().size(), 1u);
    EXPECT_NEAR(mask->Highlights()[0].area.x, (720 + 100 - 68) / 1440.f, 1e-5);
    EXPECT_NEAR(mask->Highlights()[0].area.w, (360 + 50 + 48) / 720.f, 1e-5);
    Frame::Steps(10);
    EXPECT_FLOAT_EQ(node->Get<Image>()->m_Colour.a, 0.65f);
    for (int i = 0; i < 7; ++i) { // taken away and set anew in one frame: no flicker, no old hole
        mask->ClearHighlight();
        for (int k = 0; k <= i; ++k) mask->AddHighlight(button, 50, 50, Ym_GuideTargetType::圆);
        mask->SetAlpha(0.65f);
        Frame::Step();
        EXPECT_FLOAT_EQ(node->Get<Image>()->m_Colour.a, 0.65f);
        EXPECT_EQ(int(mask->Highlights().size()), std::min(i + 1, 5));
    }
}

} // namespace
