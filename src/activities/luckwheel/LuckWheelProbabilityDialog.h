#pragma once
#include "activities/luckwheel/LuckWheelDataManager.h"
#include "activities/luckwheel/LuckWheelRewardItemView.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/words/TextId.h"
#include "ui/words/YmLanguageManager.h"

// The chance of each field, worked out from the table's weights.
class LuckWheelProbabilityDialog final : public BareDialog {
    DIALOG(LuckWheelProbabilityDialog, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_probability.prefab")
public:
    static void Show() { YmUIDialogManager::ShowDialog<LuckWheelProbabilityDialog>().Forget(); }

    void OnStart() override {
        const auto fields = LuckWheelDataManager::Instance().WheelRewardConfigs();
        const auto& language = YmLanguageManager::Instance();
        int all = 0;
        for (auto* field : fields) all += field->probability;
        for (auto* field : fields) {
            Node* line = Find(fmt::format("Bg/{}", field->id));
            line->Get<LuckWheelRewardItemView>()->SetData(*field);
            line->Find("chance")->Get<Text>()->SetText(Percent(language.Decimal(100.0 * field->probability / all)));
        }
    }

private:
    static inline const TextId Percent{9600006};
    Tap m_OnClose{this, "Bg/btn_close", &LuckWheelProbabilityDialog::OnCloseBtnClicked};
};
