#include "engine/dev/Gallery.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/files/Baked.h"
#include "engine/frame/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Node.h"
#include "engine/sound/AudioSource.h"
#include "engine/text/TextRenderer.h"
#include "foundation/scene/YmCamera2DFit.h"

namespace {

// A field for each sound and tune. A tap plays it; a tune goes on until the next one, or its second tap.
class SoundBoard final : public Component {
    COMPONENT(SoundBoard)
public:
    void Add(AudioClip* clip, SpriteRenderer* field) { m_Fields.push_back({Ref<AudioClip>(clip), Ref<SpriteRenderer>(field)}); }

    void OnEnable() override {
        m_Music = Ref<AudioSource>(GetNode()->Add<AudioSource>());
        m_Sound = Ref<AudioSource>(GetNode()->Add<AudioSource>());
        m_Music->m_Loop = true;
        Own(AudioSource::OnPlay().Add([](const AudioClip& clip) { fmt::print("{:7.2f} s  {}\n", Time::RealSeconds(), clip.Name()); }));
    }

    void Update() override {
        if (Time::Stepped() && Time::Now() >= m_Next) { // nobody taps: all of them in turn
            m_Next = Time::Now() + 0.1f;
            if (m_Turn < m_Fields.size()) Play(m_Fields[m_Turn++]);
        }
        bool tapped = Input::MouseDown();
        for (auto& touch : Input::Touches()) tapped |= touch.phase == Touch::Phase::Began;
        for (auto& field : m_Fields) {
            if (tapped && field.picture->WorldBox().Holds(Camera::Main()->ToWorld(Input::MousePosition()))) Play(field);
            bool sounds = m_Music->Playing() && m_Music->m_Clip == field.clip;
            field.picture->m_Colour = *Colour::Parse(sounds ? "#9C57EA" : field.clip->Music() ? "#2B9CF2" : "#FF9D1E");
        }
    }

private:
    struct Field {
        Ref<AudioClip> clip;
        Ref<SpriteRenderer> picture;
    };
    std::vector<Field> m_Fields;
    Ref<AudioSource> m_Music, m_Sound;
    std::size_t m_Turn = 0;
    double m_Next = 0;

    void Play(const Field& field) {
        if (!field.clip->Music()) return m_Sound->PlayOneShot(*field.clip);
        bool again = m_Music->Playing() && m_Music->m_Clip == field.clip;
        m_Music->Stop();
        m_Music->m_Clip = field.clip;
        if (!again) m_Music->Play();
    }
};

Task<> OpenSound() {
    auto box = co_await Assets::Load<Picture>("Assets/Kitchen/UI_Pub/kit/box.png");
    auto font = co_await Assets::Load<Font>("Assets/Font/font_text.asset");
    Node* eye = Node::New("camera");
    eye->Add<Camera>()->m_Background = *Colour::Parse("#FFF6E2");
    eye->Add<YmCamera2DFit>();

    auto* board = Node::New("board")->Add<SoundBoard>();
    constexpr int rows = 14;
    int number = 0;
    std::vector<Task<Ref<AudioClip>>> clips;
    for (auto& sound : Baked::Index().sounds) clips.push_back(Assets::Load<AudioClip>(sound.key));
    for (auto& loading : clips) {
        auto clip = co_await loading;
        Node* node = Node::New(clip->Name(), board->GetNode());
        node->SetPosition(glm::vec2(-6.1f + 2.03f * (number / rows), 3.25f - 0.5f * (number % rows)));
        ++number;
        auto* field = node->Add<SpriteRenderer>();
        field->m_Picture = box;
        field->m_Size = {196, 44};
        board->Add(clip.Get(), field);
        auto* name = Node::New("name", node)->Add<TextRenderer>();
        name->m_Text = clip->Name();
        name->m_Font = font;
        name->m_Style = {.size = 20, .outline = *Colour::Parse("#4A1D33"), .outlineWidth = 2};
    }
}

const GalleryPage soundPage("sound", "every sound and tune at a tap", OpenSound);

} // namespace
