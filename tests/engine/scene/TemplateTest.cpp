/*
 * Turns markup into templates, makes nodes of them and reads the result back, covering parts with
 * parameters, references between nodes, copies of living nodes and the messages for faulty markup.
 * Tray and Knob exist to be filled: their Describe lists what markup may set or call. Read does
 * the parsing and the loading, after which a test calls Instantiate.
 */
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/scene/Action.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "ExpectError.h"

#include <gtest/gtest.h>

namespace {

// The names serve the markup as well, where case doesn't matter: taste="sour" is read as Sour.
#define TASTES(X) X(Sweet, 1) X(Sour, 2)
NAMED_ENUM(Taste, TASTES)

struct Slot {
    int index = 0;
    Ref<Node> node;
    void Describe(Fields& f) { f("index", &index), f("node", &node); }
};

// Holds one field for each kind of value the tests write: number, text, enum, colour, list of
// records, reference to a component and template. taps and awokeWith aren't described, so only
// code changes them.
class Tray : public Component {
    COMPONENT(Tray)
public:
    int cups = 0, taps = 0;
    std::string label, awokeWith;
    Taste taste = Taste::Sweet;
    Colour colour;
    std::vector<Slot> slots;
    Ref<Tray> next;
    Ref<Template> cup;

    void Describe(Fields& f) override {
        f("cups", &cups), f("label", &label), f("taste", &taste), f("colour", &colour);
        // The list is described under the name of one element: each <slot> child adds an entry.
        f("slot", &slots), f("next", &next), f("cup", &cup);
        // Makes the method callable by name from an Action, as in tap="OnTap(5)"; the text in the
        // brackets arrives as its argument.
        f.Call("OnTap", &Tray::OnTap);
    }
    // Keeps the label as it was at this moment, which proves that fields are filled before Awake
    // runs.
    void Awake() override { awokeWith = label; }
    void OnTap(const std::string& text) { taps += std::stoi(text); }
};

class Knob : public Component {
    COMPONENT(Knob)
public:
    Action tap;
    void Describe(Fields& f) override { f("tap", &tap); }
};

class TemplateTest : public testing::Test {
protected:
    // Loading may take a few frames, so it steps up to five and then insists on being done. The
    // path given here is what the expected messages name.
    static Ref<Template> Read(std::string_view text) {
        Ref<Template> made = Template::Parse(text, "test/tray.prefab");
        auto ready = made->Prepare();
        for (int i = 0; i < 5 && !ready.Done(); ++i) Frame::Step();
        EXPECT_TRUE(ready.Done());
        return made;
    }
};

TEST_F(TemplateTest, TextBecomesNodes) {
    // The part's attributes are parameters with defaults: $label takes the value from where the
    // part is used, and size stays 100 20 as nothing replaces it. Nodes written inside the use
    // land at <child-nodes/>, here under "slots". The <Tray> inside the use fills the part's own
    // Tray rather than adding another, so cups becomes 3.
    Ref<Template> shelf = Read(R"xml(
        <part name="tray" label="plain" size="100 20">
          <Tray label="$label" cups="1"/>
          <node name="slots"> <child-nodes/> </node>
          <node name="hint" if="$label" at="0 -4 2"/>
        </part>
        <tray label="large" anchor="top">
          <Tray cups="3" taste="sour" colour="#ff000080" next="slots/small">
            <slot index="7" node="slots/b"/> <slot index="8" node="."/>
          </Tray>
          <node name="a"/>
          <node name="b" active="false"/>
          <tray name="small" label="" stretch="10 1 20 2"/> <node name="knob"> <Knob tap="OnTap(5)"/> </node>
        </tray>)xml");
    Node* node = shelf->Instantiate();
    auto* tray = node->Get<Tray>();
    EXPECT_EQ(node->Name(), "tray(Clone)");
    EXPECT_EQ(node->Size(), glm::vec2(100, 20));
    EXPECT_EQ(node->GetRect().anchorMin, glm::vec2(0.5f, 1));
    EXPECT_EQ(tray->awokeWith, "large");
    EXPECT_EQ(tray->cups, 3);
    EXPECT_EQ(tray->taste, Taste::Sour);
    EXPECT_EQ(tray->colour.Text(), "#ff000080");
    ASSERT_EQ(tray->slots.size(), 2u);
    EXPECT_EQ(tray->slots[0].index, 7);
    // Paths start at the node that has the component, and "." is that node itself. Inactive nodes
    // are found as well.
    EXPECT_EQ(tray->slots[0].node, node->Find("slots/b"));
    EXPECT_FALSE(tray->slots[0].node->ActiveSelf());
    EXPECT_EQ(node->Find("hint")->Position(), glm::vec3(0, -4, 2));
    Node* small = node->Find("slots/small");
    EXPECT_EQ(tray->next, small->Get<Tray>());
    EXPECT_EQ(tray->slots[1].node, node);
    // An empty label makes the if fail, so the inner tray has no hint.
    EXPECT_EQ(small->Find("hint"), nullptr);
    // The knob has no OnTap of its own; the handler is looked for upwards and found in the outer
    // tray.
    node->Find("slots/knob")->Get<Knob>()->tap.Call(*node->Find("slots/knob"));
    EXPECT_EQ(tray->taps, 5);
    EXPECT_EQ(Scene::FindAll<Tray>(Search::All).size(), 2u); // the template's own nodes belong to nobody
}

TEST_F(TemplateTest, ACopyOfALivingCopyStandsAlone) {
    Ref<Template> shelf =
        Read(R"xml(<node name="shelf"><node name="cup"><Tray next="saucer"/><node name="saucer"><Tray/></node></node></node>)xml");
    Node* node = shelf->Instantiate();
    Node* outside = Node::New("outside");
    auto* first = node->Find("cup")->Get<Tray>();
    // One reference leads out of the cup and one stays inside it. Copying must keep the first and
    // turn the second to the copy's own saucer.
    first->slots = {{1, Ref<Node>(outside)}, {2, Ref<Node>(node->Find("cup/saucer"))}};
    first->label = "mine";
    Node::New("spoon", node->Find("cup"));
    // The inner Copy is made first and then copied itself, hence two "(Clone)". With the original
    // destroyed, nothing in the second copy may still lean on it.
    Node* second = Copy(*Copy(*node->Find("cup"), node), node);
    node->Find("cup")->Destroy();
    EXPECT_EQ(second->Name(), "cup(Clone)(Clone)");
    // The original has left its parent at once, so the first copy is 0 and this one 1.
    EXPECT_EQ(second->SiblingIndex(), 1);
    ASSERT_TRUE(second->Find("spoon"));
    auto* tray = second->Get<Tray>();
    EXPECT_EQ(tray->awokeWith, "mine");
    EXPECT_EQ(tray->next, second->Find("saucer")->Get<Tray>());
    EXPECT_EQ(tray->slots[0].node, outside);
    EXPECT_EQ(tray->slots[1].node, second->Find("saucer"));
}

// Each fault must be reported and skipped, so that the node "rest" behind it still comes to life.
// Markup that isn't well formed is different: it throws.
TEST_F(TemplateTest, FaultsAreNamedWithTheirLineAndTheRestWorks) {
    struct Case {
        const char *text, *error;
    } cases[] = {
        {"<plate/>", "tray.prefab.xml:2: no part <plate>"},
        {"<Saucer/>", "tray.prefab.xml:2: no component <Saucer>"},
        {"<Tray lid='1'/>", "tray.prefab.xml:2: <Tray> has no \"lid\""},
        {"<Tray cups='many'/>", "tray.prefab.xml:2: cups=\"many\" can't be read"},
        {"<Tray next='attic/box'/>", "tray.prefab.xml:2: no node \"attic/box\""},
        {"<Knob tap='OnJump'/>", "tray.prefab.xml:2: no handler \"OnJump\""},
        {"<Tray cup='test/none'/>", "tray.prefab.xml:2: Template \"test/none\""},
        {"<node turn='1'/>", "tray.prefab.xml:2: a node has no \"turn\""},
        {"<Animator><state name='open' clip='melt'/></Animator>", "tray.prefab.xml:2: AnimationClip \"melt\""},
        {"<Animator><state name='open' next='shut'/></Animator>", "tray.prefab.xml: root (Animator) has no state \"shut\""},
        {"<clip name='open'><track at='lid' field='turn' keys='0:1'/></clip><Animator><state name='open'/></Animator>",
         "tray.prefab.xml:2: in content/test/tray.prefab.xml, root has no node \"lid\""},
        {"<clip name='open'><track field='turn' keys='0:1@wild'/></clip>", "tray.prefab.xml:2: the key \"0:1@wild\" can't be read"},
        {"<clip name='open'><event call='OnJump'/></clip><Animator><state name='open'/></Animator>",
         "tray.prefab.xml:2: no component has a handler \"OnJump\""},
        {"<loop/>", "tray.prefab.xml:1: the part <loop> contains itself"},
    };
    for (auto& one : cases) {
        // Announced before reading, because the message comes while the template is read or
        // instantiated.
        ExpectError(one.error);
        auto made =
            Read(fmt::format("<part name='loop'><node><loop/></node></part><node name='root'>\n{}<node name='rest'/></node>", one.text));
        EXPECT_TRUE(made->Instantiate()->Find("rest")) << one.text;
    }
    EXPECT_THROW(Template::Parse("<node>\n<node></nod>", "test/broken"), std::runtime_error);
}

} // namespace
