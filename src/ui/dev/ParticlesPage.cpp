#include "engine/dev/Gallery.h"
#include "engine/dev/Play.h"
#include "engine/particles/Particles.h"
#include "engine/scene/Template.h"
#include "ui/touch/YmUIButton.h"

namespace {

Task<> OpenParticles() {
    Ref<Template> page = co_await Assets::Load<Template>("gallery/particles");
    Node* canvas = page->Instantiate()->Find("canvas");
    canvas->Find("btn_again")->Get<YmUIButton>()->SetTouchedCallBack([canvas] {
        for (const char* once : {"box-burst", "drawn-sparks", "confetti"}) canvas->Find(once)->FindIn<Particles>()->Play();
    });
}
const GalleryPage particlesPage("particles", "every shape and module of an emitter, and the kit's effects", OpenParticles);

const PlayCommand expect("expect particles", "PATH some|none", "whether any fly at or below the node",
                         [](Play& play, const PlayWords& words) {
                             int count = 0;
                             for (auto* one : play.Get(words[0])->FindAllIn<Particles>()) count += one->particleCount();
                             if ((count > 0) != (words[1] == "some")) play.Fail(fmt::format("there are {}", count));
                         });

} // namespace
