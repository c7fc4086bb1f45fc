#include "engine/core/Log.h"
#include "engine/dev/Gallery.h"
#include "engine/frame/Time.h"
#include "engine/motion/Puppet.h"
#include "engine/particles/Particles.h"
#include "engine/scene/Node.h"
#include "engine/scene/Template.h"
#include "foundation/scene/YmCamera2DFit.h"

namespace {

// Two customers come to the counter again and again: one waits too long, the other is served.
class MotionShow final : public Component {
    COMPONENT(MotionShow)
public:
    void Start() override {
        StartRoutine(Visit("street/cross", 0, 0.6f, {"tap_foot", "turn_angry", "angry"}, "leave_angry", "walk_angry"));
        StartRoutine(Visit("street/glad", 3, -3.2f, {"look_around", "happy"}, "leave_happy", "walk_happy"));
        StartRoutine(Sparks());
    }

private:
    std::vector<Subscription> m_Notices;

    Task<> Visit(const char* path, double comes, float place, std::vector<std::string> waits, std::string leaves, std::string away) {
        Node& node = *GetNode()->Find(path);
        Puppet& puppet = *node.Get<Puppet>();
        m_Notices.push_back(puppet.Listen([&node](const Puppet::Notice& notice) {
            bool starts = notice.kind == Puppet::Notice::Kind::Started;
            if (starts || notice.kind == Puppet::Notice::Kind::Ended)
                Log::Info("{}: {} {}", node.Name(), notice.clip, starts ? "starts" : "ends");
        }));
        for (double begin = Time::Now() + comes;; begin += 14) { // apart, so that they never walk in one place
            co_await Until([=] { return Time::Now() >= begin; });
            node.SetPosition(glm::vec2(-8.4f, -1.45f));
            puppet.Play("walk", true);
            co_await Tween::Move(node, {place, -1.45f}, (place + 8.4f) / 3, Ease::Linear);
            puppet.Play("idle", true);
            co_await Seconds(0.8f);
            for (auto& clip : waits) {
                puppet.Play(clip);
                for (auto& one : puppet.Clips())
                    if (one->Name() == clip) co_await Seconds(one->Seconds());
            }
            puppet.Play(leaves);
            puppet.Queue(away, true);
            co_await Seconds(1);
            co_await Tween::Move(node, {8.4f, -1.45f}, (8.4f - place) / 3.4f, Ease::Linear);
        }
    }

    Task<> Sparks() {
        while (true) {
            for (auto* particles : GetNode()->Find("moves/burst")->FindAllIn<Particles>(Search::BelowStart))
                if (particles->playMode == ParticlePlayMode::None) particles->Play();
            co_await Seconds(1.5f);
        }
    }
};

Task<> OpenMotion() {
    Node* eye = Node::New("camera");
    eye->Add<Camera>()->m_Background = *Colour::Parse("#7CCFC3");
    eye->Add<YmCamera2DFit>();
    auto page = co_await Assets::Load<Template>("gallery/motion.prefab");
    page->Instantiate();
}

const GalleryPage motionPage("motion", "moves and effects of the kit, and customers who come and go", OpenMotion);

} // namespace
