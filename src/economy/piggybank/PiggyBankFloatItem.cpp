#include "economy/icons/FloatItem.h"
#include "economy/piggybank/PiggyBankManager.h"

namespace {

// The jar's icon tells what is in it.
class PiggyBankFloatItem final : public FloatItem {
    COMPONENT(PiggyBankFloatItem)
    Child<Node> _tipsPop{this, "pop"}, _diamondNumContainer{this, "pop/content"}, _fullContainer{this, "pop/full"};
    Child<Text> _diamondNumText{this, "pop/content/Text"};

    void UpdateItemView() override {
        FloatItem::UpdateItemView();
        auto& jar = PiggyBankManager::Instance();
        _tipsPop->SetActive(jar.GetCurrentStorageDiamond() > 0);
        _diamondNumText->SetText(std::to_string(jar.GetCurrentStorageDiamond()));
        _fullContainer->SetActive(jar.IsPiggyBankFull());
        _diamondNumContainer->SetActive(!jar.IsPiggyBankFull());
    }
};

} // namespace
