/*
 * Lays a reward out as cells copied from a pattern and later flies those cells to the currency
 * bar. Lay clears the row and returns the cells, which the caller hands to Collect. Collections
 * that overlap share one hold on the bar's bag.
 */
#include "activities/frame/rewards/RewardCells.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/rewards/RewardView.h"
#include "engine/core/Service.h"
#include "engine/scene/Template.h"
#include "foundation/scene/YmGameObject.h"

namespace {

// The bar's bag, for as long as anybody's items fly into it.
struct OpenBag {
    Ref<Node> bag;

    static std::shared_ptr<OpenBag> Hold(CurrencyBar& bar) {
        // Only a weak pointer is stored, so the callers own the hold together: the bag is hidden
        // when the last of them lets go, not when the first flight ends.
        auto& shared = Instances::Of<std::weak_ptr<OpenBag>>();
        auto open = shared.expired() ? std::make_shared<OpenBag>() : shared.lock();
        shared = open;
        open->bag = bar.pacIcon.Get();
        open->bag->SetActive(true);
        return open;
    }
    ~OpenBag() {
        if (bag) bag->SetActive(false);
    }
};

} // namespace

PropsItem& RewardCells::Add(const Node& pattern, Node& row) {
    Node* cell = Copy(pattern, &row);
    // The copy is already among the children, hence the - 1: the first in an empty row is cell0.
    cell->SetName(fmt::format("cell{}", row.ChildCount() - 1));
    cell->SetActive(true);
    return *cell->GetOrAdd<PropsItem>();
}

RewardCells::Cells RewardCells::Lay(const Node& pattern, Node& row, const Reward& reward, std::initializer_list<RewardObject::Kind> order) {
    YmGameObjectExtensions::RemoveChildren(row);
    Cells cells;
    for (const RewardObject& what : RewardObject::Of(reward, order))
        what.Fill(*cells.emplace_back(&Add(pattern, row)), reward.world).Forget();
    return cells;
}

Task<> RewardCells::Collect(Cells cells, bool hideCells) {
    // Lives as long as this coroutine, which keeps the bag open until the last flight has been
    // awaited.
    std::shared_ptr<OpenBag> bag;
    if (auto* bar = CurrencyBar::Instance()) {
        bar->Show(CurrencyType::ALL);
        if (RewardView::FillsTheBag(cells)) bag = OpenBag::Hold(*bar);
    }
    std::vector<Task<>> flights;
    for (auto& cell : cells) flights.push_back(cell->ShowCollectAnimation(1, hideCells));
    for (Task<>& flight : flights) co_await flight;
}
