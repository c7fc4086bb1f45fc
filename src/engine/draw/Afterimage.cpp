#include "engine/draw/Afterimage.h"

#include "engine/draw/DrawList.h"
#include "engine/draw/Window.h"
#include "engine/frame/Time.h"
#include "engine/scene/Node.h"

void Afterimage::Leave(const Node& node, Way way) {
    if (!Window::GetRenderer() || !node.ActiveInTree()) return;
    const std::vector<Camera*> cameras = Camera::All();
    auto camera = std::find_if(cameras.rbegin(), cameras.rend(), [&](Camera* one) { return one->Shows(node.GetLayer()); });
    if (camera == cameras.rend()) return;
    std::vector<Painter::Stroke> strokes = DrawList::Shared().Record(node, **camera);
    if (strokes.empty()) return;

    Node* place = Node::New("afterimage");
    place->SetLayer(node.GetLayer());
    auto* image = place->Add<Afterimage>();
    image->m_Strokes = std::move(strokes);
    image->m_Way = way;
    image->m_View = (*camera)->View();
}

void Afterimage::SetActive(Node& node, bool active) {
    if (!active) Leave(node, Way::Fades);
    node.SetActive(active);
}

void Afterimage::Update() {
    m_Gone += Time::UnscaledDelta() / Seconds;
    if (m_Gone >= 1) GetNode()->Destroy();
}

void Afterimage::Draw(Painter& painter) {
    const float left = 1 - m_Gone * m_Gone, scale = m_Way == Way::Shrinks ? 0.6f + 0.4f * left : 1;
    const bool sinks = m_Way == Way::Sinks;
    const glm::vec2 shift = sinks ? glm::vec2(0, (left - 1) * m_View.Size().y / 2) : m_View.Centre() * (1 - scale);
    const Affine moved = Affine::Make({shift, 0}, 0, glm::vec3(scale));
    for (const Painter::Stroke& stroke : m_Strokes) painter.Repeat(stroke, moved, sinks ? 1 : left);
}
