#include "levelflow/widgets/Ym_Com_LevelStar.h"

#include "config/map/MapLevelConfig.h"
#include "engine/text/Text.h"

static void UpdateStar(Node& star, bool won, int keys, int diamonds) {
    int gives = won ? 0 : keys > 0 ? keys : diamonds;
    star.Find("star")->SetActive(won);
    star.Find("empty")->SetActive(!won);
    star.Find("tick")->SetActive(won);
    star.Find("pill")->SetActive(won || gives > 0);
    star.Find("key")->SetActive(gives > 0 && keys > 0);
    star.Find("diamond")->SetActive(gives > 0 && keys < 1);
    star.Find("count")->Get<Text>()->SetText(gives > 0 ? std::to_string(gives) : "");
}

void Ym_Com_LevelStar::OnUpdateUI(int grade, const MapLevelConfig& mapLevel) {
    Bind(*GetNode());
    m_Star_bg1->SetSize({m_Star_bg->Size().x * float(grade - 1) / 2, m_Star_bg1->Size().y});
    UpdateStar(*m_Star_1, grade > 1, mapLevel.key_count_lv1, mapLevel.diamond_lv1);
    UpdateStar(*m_Star_2, grade > 2, mapLevel.key_count_lv2, mapLevel.diamond_lv2);
    UpdateStar(*m_Star_3, false, mapLevel.key_count_lv3, mapLevel.diamond_lv3);
}
