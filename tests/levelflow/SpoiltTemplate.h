/*
 * Makes a loaded template fail on copying by planting a component whose constructor throws while a
 * static flag is set.
 */
#pragma once
#include "engine/frame/Frame.h"
#include "engine/scene/Template.h"

// While this lives, making a copy of the template throws.
class SpoiltTemplate {
public:
    explicit SpoiltTemplate(std::string_view key) {
        Assets::Load<Template>(std::string(key)).Forget();
        for (int tries = 0; tries < 1000 && !Assets::Loaded<Template>(key); ++tries) Frame::Step();
        // The flag is down while the template itself gets the component, or this constructor would
        // throw.
        s_Armed = false;
        const_cast<Node&>(Assets::Loaded<Template>(key)->Root()).Add<Spoiler>();
        s_Armed = true;
    }
    // The component stays in the template, but copies succeed again.
    ~SpoiltTemplate() { s_Armed = false; }

private:
    inline static bool s_Armed = false;
    class Spoiler final : public Component {
        COMPONENT(Spoiler)
    public:
        Spoiler() {
            if (s_Armed) throw std::runtime_error("spoilt");
        }
    };
};
