/*
 * Makes whole trees of nodes, either from markup or as copies of a living tree. A template is
 * parsed first and built in Prepare: Builder makes the nodes and notes each name that it can't
 * resolve yet, Link settles those within the tree, and Prepare loads the rest side by side.
 * Instantiate then copies the finished tree through TreeBuilder, which fills the copy while it is
 * switched off, turns its references inward and only then lets it wake.
 */
#include "engine/scene/Template.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/core/Words.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/Motion.h"
#include "engine/motion/Pose.h"
#include "engine/scene/Action.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Markup.h"
#include "engine/scene/Placement.h"

#include <algorithm>
#include <map>
#include <optional>
#include <unordered_map>

using Kind = FieldType::Kind;

// ---------------------------------------------------------------- copies

namespace {

// Looks through lists, maps and records down to what they are made of. Of a map only the values
// count, not the keys; Lead goes by the same rule.
bool HoldsObjects(const FieldType& type) {
    switch (type.kind) {
    case Kind::Node:
    case Kind::Component: return true;
    case Kind::List:
    case Kind::Map: return HoldsObjects(*type.element);
    case Kind::Record: return std::ranges::any_of(type.fields().List(), [](auto& field) { return HoldsObjects(*field.type); });
    default: return false;
    }
}

// The fields of each class that may lead to other nodes.
const std::vector<const Field*>& Links(const ComponentClass& type) {
    // One entry for each class number, worked out at first need. An empty optional means not
    // looked at yet, an empty vector means no links. A later call may grow the table and move its
    // entries, so use the returned reference at once.
    static std::vector<std::optional<std::vector<const Field*>>> all;
    if (std::size_t(type.number) >= all.size()) all.resize(ComponentClass::All().size());
    auto& links = all[type.number];
    if (!links) {
        links.emplace();
        for (auto& field : type.Described().List())
            if (HoldsObjects(*field.type)) links->push_back(&field);
    }
    return *links;
}

} // namespace

// Makes trees that no hook hears of until they are whole.
class TreeBuilder {
public:
    // The node starts as not active in its tree, and takes its parent's layer here, so the
    // parent's must be set before. A loose node without a parent goes into no list: the returned
    // Ref alone holds it.
    static Ref<Node> Make(std::string name, Node* parent, bool loose) {
        Ref<Node> node(new Node(std::move(name)));
        node->m_Parent = parent;
        node->m_ActiveInTree = false;
        node->m_Loose = loose;
        if (parent) node->m_Layer = parent->m_Layer;
        if (parent || !loose) node->Siblings().push_back(node);
        return node;
    }
    // Sets the flag alone and wakes nobody; RefreshActive is what makes it felt.
    static void SetActive(Node& node, bool active) { node.m_ActiveSelf = active; }

    // One builder serves one copy, since the pairs gather over its whole life. The order matters:
    // fill all, then turn the references, then switch on, so that no hook sees a half-made tree or
    // a reference into the source.
    Node* Copy(const Node& source, Node* parent) {
        // Below a dead parent nothing should grow, so the copy becomes a root instead.
        if (parent && !parent->Alive()) parent = nullptr;
        Ref<Node> copy = Make(source.Name() + "(Clone)", parent, false);
        copy->m_ActiveSelf = false; // nothing stirs while it is filled
        Fill(source, *copy);
        // Only now are all pairs known; a field may name a node that comes later in the tree than
        // its own.
        for (auto& [from, to] : m_Pairs) {
            auto* component = dynamic_cast<Component*>(to);
            if (!component) continue;
            for (auto* field : Links(component->Class())) Lead(*field->type, field->In(component));
            auto* moving = dynamic_cast<const Moving*>(from); // copies start from the nodes' own pose
            if (const Pose* pose = moving ? moving->GetPose() : nullptr) pose->Undo([this](Object* one) { return CopyOf(one); });
        }
        // The source's own flag comes back just before the refresh, so a copy of an inactive node
        // stays asleep. The parent hears of its new child last.
        copy->m_ActiveSelf = source.m_ActiveSelf;
        copy->RefreshActive();
        if (parent) parent->Tell(&Component::OnChildrenChanged, false);
        return copy.Raw();
    }

private:
    // Also tells Unfilled which components of the copy have been filled.
    std::vector<std::pair<const Object*, Object*>> m_Pairs; // source and copy
    // Filled from m_Pairs at the first question and not again, so CopyOf mustn't be asked before
    // the outermost Fill is done.
    std::unordered_map<const Object*, Object*> m_Copies;    // the same, when somebody asks

    void Fill(const Node& source, Node& copy) {
        copy.m_Position = source.m_Position;
        copy.m_Scale = source.m_Scale;
        copy.m_Angle = source.m_Angle;
        if (source.m_Rect) copy.m_Rect = std::make_unique<Rect>(*source.m_Rect);
        // A source on the Default layer leaves the copy on the one it took from its parent, so
        // such a node copied below a UI node is on UI as well.
        if (source.m_Layer != Layer::Default) copy.m_Layer = source.m_Layer;
        m_Pairs.emplace_back(&source, &copy);

        for (auto& component : source.m_Components) {
            if (!component) continue;
            auto& type = component->Class();
            if (!type.create) {
                Log::Error("{} can't be copied", component->Label());
                continue;
            }
            // If joining A brought a B along, the source's own B is poured into that one instead
            // of making a second.
            Component* made = Unfilled(copy, type);
            if (!made) made = copy.Join(type.create());
            // References are copied as they are and still point into the source; Lead turns them
            // afterwards.
            for (auto& field : type.Described().List()) field.type->copy(field.In(made), field.In(component.Raw()));
            made->m_Enabled = component->m_Enabled;
            m_Pairs.emplace_back(component.Raw(), made);
        }
        for (auto& child : source.m_Children) {
            if (!child) continue;
            Ref<Node> made = Make(child->m_Name, &copy, false);
            // May be set at once, as the root of the copy is switched off until the end.
            made->m_ActiveSelf = child->m_ActiveSelf;
            Fill(*child, *made);
        }
    }

    // Null for what lies outside the copied tree, which tells the callers to leave such a
    // reference alone.
    Object* CopyOf(const Object* source) {
        if (m_Copies.empty()) m_Copies.insert(m_Pairs.begin(), m_Pairs.end());
        auto found = m_Copies.find(source);
        return found == m_Copies.end() ? nullptr : found->second;
    }

    // One that another component brought along.
    Component* Unfilled(const Node& copy, const ComponentClass& type) const {
        // With two components of one class in the source, the first fills the one found here, and
        // the second, finding it filled, gets a new one.
        auto filled = [this](Component* component) {
            return std::ranges::any_of(m_Pairs, [=](auto& pair) { return pair.second == component; });
        };
        for (auto& component : copy.m_Components)
            if (&component->Class() == &type && !filled(component.Raw())) return component.Raw();
        return nullptr;
    }

    void Lead(const FieldType& type, void* value) {
        switch (type.kind) {
        case Kind::Node:
        case Kind::Component:
            // A reference to something outside the tree has no copy and stays as it is.
            if (Object* target = type.get(value))
                if (Object* copy = CopyOf(target)) type.set(value, copy);
            return;
        case Kind::List:
        case Kind::Map:
            for (std::size_t i = 0; i < type.count(value); ++i) Lead(*type.element, type.at(value, i));
            return;
        case Kind::Record:
            for (auto& field : type.fields().List())
                if (HoldsObjects(*field.type)) Lead(*field.type, field.In(value));
            return;
        default: return;
        }
    }
};

Node* Copy(const Node& source, Node* parent) { return TreeBuilder().Copy(source, parent); }
// Needs Prepare to have run, which makes m_Root.
Node* Template::Instantiate(Node* parent) const { return Copy(*m_Root, parent); }

// ---------------------------------------------------------------- from text to nodes

namespace {

// A value that can be filled when what it names is there.
struct Mention {
    const FieldType* type;
    // Points into a component, perhaps at an entry of a list, so nothing there may move until it
    // is filled.
    void* value;
    std::string name; // a path, a handler or a key
    Node* from;
    // Where errors are reported. The markup has to outlive the mention; Prepare keeps it to its
    // end.
    const Markup* where;
};

// Build runs once for the whole tree and leaves its open names in two lists. Link, called after
// it, settles those to the tree's own nodes, components and handlers. The loads are left to the
// caller, who needs the markup and the tree alive until they are filled.
class Builder {
public:
    std::vector<Mention> loads; // of other files

    Ref<Node> Build(const Markup& markup, Node* parent) {
        const std::string* name = markup.Find("name");
        Ref<Node> node = TreeBuilder::Make(name ? *name : "node", parent, true);
        // Before the children, since they take over the layer of their parent when they are made.
        Place(markup, *node);
        for (auto& child : markup.children) {
            if (child.name == "node") Build(child, node.Raw());
            else AddComponent(child, *node);
        }
        return node;
    }

    // Paths and handlers, once all nodes are there.
    void Link() {
        for (auto& link : m_Links) {
            if (link.type == &TypeOf<Action>()) {
                // Set has already read the action; here it is only checked against the nodes.
                bool fits = static_cast<Action*>(link.value)->Fits(*link.from);
                if (!fits) link.where->Error(fmt::format("no handler \"{}\" here or above", link.name));
                continue;
            }
            Node* found = nullptr;
            if (link.name == ".") found = link.from;
            // The nearest match wins: from cup/handle the name "lid" is looked for below handle,
            // then below cup, and so on up to the root.
            for (Node* node = link.from; node && !found; node = node->Parent()) found = node->Find(link.name);
            if (!found) {
                link.where->Error(fmt::format("no node \"{}\"", link.name));
            } else if (link.type->kind == Kind::Node) {
                link.type->set(link.value, found);
            } else if (!std::ranges::any_of(found->Components(),
                                            [&](auto& component) { return link.type->set(link.value, component.Raw()); })) {
                // Reached when set refused each component of the node; otherwise the first one
                // that it takes is linked.
                link.where->Error(fmt::format("the node \"{}\" has no such component", link.name));
            }
        }
    }

private:
    std::vector<Mention> m_Links; // to nodes, components and handlers of the same tree

    void Place(const Markup& markup, Node& node) {
        auto& fields = Fields::Of<Placement>();
        // Attributes are gathered here and applied together, so their order in the text doesn't
        // matter.
        Placement placement;
        bool hasRect = false, stretches = false;
        for (auto& [name, value] : markup.attributes) {
            const Field* field = fields.Find(name);
            if (!field) markup.Error(fmt::format("a node has no \"{}\"", name));
            else if (!ReadField(*field->type, field->In(&placement), value))
                markup.Error(fmt::format("{}=\"{}\" can't be read", name, value));
            // Goes by the name, not the value: size="0 0" gives the node a rectangle too.
            hasRect |= name == "size" || name == "anchor" || name == "pivot";
            stretches |= name == "stretch";
        }
        placement.Apply(node, hasRect, stretches);
        TreeBuilder::SetActive(node, placement.active);
    }

    void AddComponent(const Markup& markup, Node& node) {
        const ComponentClass* type = ComponentClass::Find(markup.name);
        // A class without create can be known by name and still not be made.
        if (!type || !type->create) return markup.Error(fmt::format("no component <{}>", markup.name));
        Component* component = node.Add(markup.name);
        Fill(type->Described(), component, markup, node);
    }

    // Attributes are fields; elements are records or entries of the field that they are called like.
    void Fill(const Fields& fields, void* object, const Markup& markup, Node& node) {
        std::vector<std::pair<const Field*, std::size_t>> places; // of the elements. Lists grow first, so that entries stay where they are.
        // Makes room for each word of a list attribute, which Set then writes by index.
        for (auto& [name, value] : markup.attributes)
            if (const Field* field = fields.Find(name); field && field->type->kind == Kind::List)
                for (std::size_t count = Words(value).size(); count > 0; --count) field->type->append(field->In(object));
        for (auto& child : markup.children) {
            const Field* field = fields.Find(child.name);
            std::size_t index = 0;
            if (!field) {
                child.Error(fmt::format("<{}> has no \"{}\"", markup.name, child.name));
            } else if (field->type->append) {
                // Counted before the append, so it is the place of the new entry. In a list that
                // starts empty, an attribute of two words takes 0 and 1, and the first element
                // gets 2.
                index = field->type->count(field->In(object));
                field->type->append(field->In(object));
            }
            // Entered even when the field is unknown, so that places and markup.children keep the
            // same index.
            places.emplace_back(field, index);
        }
        for (auto& [name, value] : markup.attributes) {
            const Field* field = fields.Find(name);
            if (field) Set(*field->type, field->In(object), value, name, markup, node);
            else if (name == "enabled" && ComponentClass::Find(markup.name)) {
                bool enabled = true;
                if (!ReadField(TypeOf<bool>(), &enabled, value)) markup.Error(fmt::format("enabled=\"{}\" can't be read", value));
                // The cast holds only for a component. Records come through Fill as well, which is
                // why the element's name is looked up among the component classes first.
                static_cast<Component*>(object)->SetEnabled(enabled);
            } else if (name != "key") markup.Error(fmt::format("<{}> has no \"{}\"", markup.name, name));
        }
        for (std::size_t i = 0; i < places.size(); ++i) {
            auto [field, index] = places[i];
            if (!field) continue;
            const Markup& child = markup.children[i];
            const FieldType* type = field->type;
            void* value = field->In(object);
            // The key belongs to the map and must be set while value still points to the map, not
            // to the entry.
            if (type->kind == Kind::Map)
                if (auto* key = child.Find("key")) Set(*type->key, type->keyAt(value, index), *key, "key", child, node);
            // The entry is fetched through the container's type, so type may change only after
            // that.
            if (type->append) value = type->at(value, index), type = type->element;
            if (type->kind == Kind::Record) Fill(type->fields(), value, child, node);
            else Set(*type, value, child.text, child.name, child, node);
        }
    }

    // Writes plain values at once and puts off what names something else. Empty text for an asset,
    // node or component leaves the field as it is. Words of a list go to entries that Fill has
    // already made.
    void Set(const FieldType& type, void* value, const std::string& text, std::string_view name, const Markup& where, Node& node) {
        switch (type.kind) {
        case Kind::Asset:
            if (!text.empty()) loads.push_back({&type, value, text, &node, &where});
            return;
        case Kind::Node:
        case Kind::Component:
            if (!text.empty()) m_Links.push_back({&type, value, text, &node, &where});
            return;
        case Kind::List: {
            auto words = Words(text);
            for (std::size_t i = 0; i < words.size(); ++i) Set(*type.element, type.at(value, i), std::string(words[i]), name, where, node);
            return;
        }
        case Kind::Record:
        case Kind::Map: return where.Error(fmt::format("{} is written as elements", name));
        default:
            // An action is read now, but whether a handler answers to it can be told only in Link.
            if (!ReadField(type, value, text)) where.Error(fmt::format("{}=\"{}\" can't be read", name, text));
            else if (&type == &TypeOf<Action>()) m_Links.push_back({&type, value, text, &node, &where});
        }
    }
};

} // namespace

namespace {

// Which templates wait for which others: two that name each other would wait for ever.
struct Waits {
    // From a template's key to the names it is loading, kept just for that while.
    std::multimap<std::string, std::string> forOthers;
    // Follows the waits from one to the next. It comes to an end because Prepare refuses a name
    // that would close a ring: if A waits for B and B names A, Leads(A, B) is true and B doesn't
    // load A.
    bool Leads(const std::string& from, const std::string& to) const {
        if (from == to) return true;
        auto [first, last] = forOthers.equal_range(from);
        return std::any_of(first, last, [&](auto& one) { return Leads(one.second, to); });
    }
};

} // namespace

// The parsed markup between Parse and Prepare.
struct Template::Text {
    Markup root;
    std::vector<Markup> clips;
};

// Defined here, where Text is complete, as the unique_ptr to it needs.
Template::Template() = default;
Template::~Template() {
    // There is no tree if Prepare never got to build one.
    if (m_Root) m_Root->Destroy();
}

Ref<Template> Template::Read(const std::string& key) { return Parse(Assets::ReadText(key, Ending), key); }

// Only parses; no node exists before Prepare.
Ref<Template> Template::Parse(std::string_view text, const std::string& key) {
    Ref<Template> made(new Template);
    made->m_Text = std::make_unique<Text>();
    made->m_Text->root = Markup::Read(text, key, made->m_Text->clips);
    return made;
}

Task<> Template::Prepare() {
    // Moved into the coroutine, so the markup that the mentions point to lasts through each wait
    // and goes at the end. This leaves m_Text empty, so Prepare can run only once.
    auto text = std::move(m_Text);
    Builder builder;
    m_Root = builder.Build(text->root, nullptr);
    builder.Link();

    TemplateClips clips{text->root.file ? *text->root.file : "", {}};
    for (auto& clip : text->clips) clips.own.push_back(AnimationClip::From(clip));
    // A clip written in this template goes before a file of the same name. What finds no match
    // here, or is refused by set, stays among the loads.
    std::erase_if(builder.loads, [&](Mention& load) {
        if (load.type->asset() != &AssetClassOf<AnimationClip>()) return false;
        auto own = std::ranges::find(clips.own, load.name, [](auto& clip) { return clip->Name(); });
        return own != clips.own.end() && load.type->set(load.value, own->Raw());
    });

    Waits& waits = Instances::Of<Waits>();
    std::erase_if(builder.loads, [&](Mention& load) {
        if (load.type->asset() != &AssetClassOf<Template>() || !waits.Leads(load.name, Key())) return false;
        load.where->Error(fmt::format("the template {} contains itself", load.name));
        return true;
    });
    // Entered before any load starts, so that a template which begins meanwhile sees these waits
    // in its own check.
    for (auto& load : builder.loads) waits.forOthers.emplace(Key(), load.name);

    std::vector<Task<Ref<Asset>>> loading; // side by side
    // All are started before the first is awaited. Entry i of loading belongs to entry i of
    // builder.loads, so neither may change from here on.
    for (auto& load : builder.loads) loading.push_back(Assets::LoadAny(*load.type->asset(), load.name));
    for (std::size_t i = 0; i < loading.size(); ++i) {
        auto& load = builder.loads[i];
        // Caught for each load, so one that fails is reported and the others are still filled in.
        try {
            load.type->set(load.value, (co_await loading[i]).Raw());
        } catch (const std::exception& error) {
            load.where->Error(fmt::format("{} \"{}\": {}", load.type->asset()->name, load.name, error.what()));
        }
    }
    waits.forOthers.erase(Key());
    // After the loads, so that these components find their assets in place. Inactive ones are
    // prepared too, one after another.
    for (auto* moving : m_Root->FindAllIn<Moving>(Search::All)) co_await moving->Prepare(clips);
}
