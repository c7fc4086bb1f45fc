#include "engine/layout/Layout.h"

#include "engine/core/Service.h"
#include "engine/frame/Frame.h"
#include "engine/scene/Node.h"

#include <algorithm>

// Whoever waits for the layout step.
struct LayoutRounds {
    struct Marked {
        Ref<Component> component;
        Layout* layout;
        int depth = 0;
    };
    std::vector<Marked> marked;
    Subscription step = Frame::On(Frame::Phase::Layout, [this] { Do(nullptr); });

    void Do(const Node* below) {
        constexpr int most = 10; // a size that depends on itself must not hang the frame
        for (int round = 0; round < most && !marked.empty(); ++round) {
            std::vector<Marked> now;
            std::erase_if(marked, [&](Marked& one) {
                bool mine = one.component && (!below || one.component->GetNode()->IsBelow(below));
                if (mine) now.push_back(one);
                return mine || !one.component;
            });
            if (now.empty()) return;
            for (auto& one : now)
                for (const Node* node = one.component->GetNode(); node; node = node->Parent()) ++one.depth;
            std::ranges::stable_sort(now, std::greater(), &Marked::depth);
            for (auto& [component, layout, depth] : now) {
                layout->m_Marked = false;
                if (!component || !component->Enabled()) continue;
                layout->m_Working = true; // what it sets itself doesn't mark it again
                Safely(*component, [&] { layout->LayOut(); });
                layout->m_Working = false;
            }
        }
    }
};

void Layout::MarkLayout(Component& self) {
    if (m_Marked || m_Working || !self.Alive()) return;
    m_Marked = true;
    Instances::Of<LayoutRounds>().marked.push_back({Ref<Component>(&self), this});
}

void Layout::Now(Node& below) { Instances::Of<LayoutRounds>().Do(&below); }
