/*
 * Keeps the tree of nodes, their places and their components in step. World matrices and sizes are
 * worked out when asked for, parent first, and remembered; setters call Forget, which clears them
 * downwards. Changes to the tree go through Siblings, the list that holds a node, and then tell
 * components through Tell and RefreshActive. Hooks may change the tree while it is being walked,
 * so those walks go over copies of the lists and test again before each step.
 */
#include "engine/scene/Node.h"

#include "engine/core/Log.h"
#include "engine/frame/Task.h"
#include "engine/scene/Scene.h"

#include <algorithm>
#include <glm/common.hpp>

// A destroyed parent counts as none, and the node becomes a root. The raw pointer given back stays
// good because the sibling list holds a Ref.
Node* Node::New(std::string name, Node* parent) {
    Ref<Node> node(new Node(std::move(name)));
    if (parent && !parent->Alive()) parent = nullptr;
    node->m_Parent = parent;
    node->m_ActiveInTree = !parent || parent->m_ActiveInTree;
    if (parent) node->m_Layer = parent->m_Layer;
    node->Siblings().push_back(node);
    if (parent) parent->Tell(&Component::OnChildrenChanged, false);
    return node.Raw();
}

// Depends on m_Parent, so a move must erase from the old list before m_Parent changes and add to
// the new one after.
std::vector<Ref<Node>>& Node::Siblings() const { return m_Parent ? m_Parent->m_Children : Scene::RootList(); }

void Node::Destroy() {
    if (!Alive() || m_Ending) return;
    // The sibling list may hold the last other Ref, and erasing from it would free the node in the
    // middle of this method.
    Ref<Node> self(this);
    auto parent = m_Parent;
    End();
    std::erase(Siblings(), this);
    if (parent && !parent->m_Ending) parent->Tell(&Component::OnChildrenChanged, false);
}

// Components end first, from the top down; then the tree is gone for everybody.
void Node::End() {
    // Set first, so that a hook which calls Destroy on this node again returns at once.
    m_Ending = true;
    for (auto components = m_Components; auto& component : components) component->Destroy();
    // Calls End and not Destroy: the children stay in the list and this node hears nothing of each
    // loss. One that a hook destroyed or moved away is passed over.
    for (auto children = m_Children; auto& child : children)
        if (child->Alive() && !child->m_Ending && child->m_Parent == this) child->End();
    m_ActiveInTree = false;
    EndLife();
    Scene::Bury(Ref<Object>(this));
}

void Node::Destroy(float seconds) {
    // The node and the time are parameters and not captures, because parameters are copied into
    // the coroutine while the lambda itself is gone after this statement.
    [](Ref<Node> node, float seconds) -> Task<> {
        co_await Seconds(seconds);
        node->Destroy();
    }(Ref<Node>(this), seconds)
                                             .Forget();
}

std::string Node::Path() const { return m_Parent ? m_Parent->Path() + "/" + m_Name : m_Name; }

void Node::SetParent(Node* parent, bool keepWorldPlace) {
    if (!Alive() || (parent && !parent->Alive()) || parent == m_Parent) return;
    if (parent && parent->IsBelow(this)) {
        Log::Error("{} can't move below itself, to {}", Path(), parent->Path());
        return;
    }
    Ref<Node> self(this);
    // Must be read before m_Parent changes, as all three are worked out through the old parent.
    glm::vec3 place = WorldPosition(), scale = WorldScale();
    float turn = World().Degrees();
    Node* before = m_Parent;
    std::erase(Siblings(), this);
    m_Parent = parent;
    Siblings().push_back(self);
    Forget(true);
    if (keepWorldPlace) {
        SetWorldScale(scale);
        // Comes after the scale, which can change the angle that World shows. A node at 90 put
        // below a parent turned by 30 shows 120, so 90 - 120 is added and its own angle becomes
        // 60.
        m_Angle += turn - World().Degrees();
        Forget(false);
        SetWorldPosition(place);
    }
    m_Moved = true;
    RefreshActive();
    if (before) before->Tell(&Component::OnChildrenChanged, false);
    if (parent) parent->Tell(&Component::OnChildrenChanged, false);
    Tell(&Component::OnParentChanged, true);
}

int Node::SiblingIndex() const {
    auto& siblings = Siblings();
    // Gives the size of the list when the node is not in it, which SetSiblingIndex tests for.
    return int(std::ranges::find(siblings, this, [](auto& one) { return one.Raw(); }) - siblings.begin());
}

void Node::SetSiblingIndex(int index) {
    auto& siblings = Siblings();
    int from = SiblingIndex(), to = std::clamp(index, 0, int(siblings.size()) - 1);
    if (from == to || from >= int(siblings.size())) return;
    // Moves one entry and keeps the order of the others: in a b c d, from 0 to 2 gives b c a d,
    // and from 3 to 1 gives a d b c.
    if (from < to) std::rotate(siblings.begin() + from, siblings.begin() + from + 1, siblings.begin() + to + 1);
    else std::rotate(siblings.begin() + to, siblings.begin() + from, siblings.begin() + from + 1);
    if (m_Parent) m_Parent->Tell(&Component::OnChildrenChanged, false);
}

Node* Node::Find(std::string_view path) const {
    if (path.empty()) return const_cast<Node*>(this);
    std::size_t slash = path.find('/');
    std::string_view name = path.substr(0, slash);
    for (auto& child : m_Children) {
        if (child->m_Name != name) continue;
        if (slash == path.npos) return child.Raw();
        // Names may repeat among siblings. When the rest of the path is not below the first match,
        // the search goes on with the next.
        if (Node* found = child->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

bool Node::IsBelow(const Node* other) const {
    for (const Node* node = this; node; node = node->m_Parent)
        if (node == other) return true;
    return false;
}

void Node::SetActive(bool active) {
    if (!Alive() || m_ActiveSelf == active) return;
    m_ActiveSelf = active;
    RefreshActive();
    if (m_Parent) m_Parent->Tell(&Component::OnChildrenChanged, false); // layouts leave inactive children out
}

void Node::RefreshActive() {
    bool active = m_ActiveSelf && (!m_Parent || m_Parent->m_ActiveInTree);
    // Switching a node on below an inactive parent ends here with only m_ActiveSelf changed; the
    // parent's own refresh brings it up later.
    if (active == m_ActiveInTree) return;
    Ref<Node> self(this);
    m_ActiveInTree = active;
    for (auto components = m_Components; auto& component : components) {
        if (!Alive() || m_ActiveInTree != active) return; // a hook switched it back
        component->Refresh();
    }
    // Stops going down as soon as a hook has switched this node back, since that call has already
    // refreshed the children.
    for (auto children = m_Children; auto& child : children)
        if (child && child->m_Parent == this && m_ActiveInTree == active) child->RefreshActive();
}

void Node::SetLayer(Layer layer, bool below) {
    m_Layer = layer;
    if (below)
        for (auto& child : m_Children) child->SetLayer(layer);
}

// ---------------------------------------------------------------- place

void Node::Forget(bool size) {
    // Holds because World and Size ask the parent first: what is known below a node is known in
    // the node too.
    if (size ? !m_SizeKnown && !m_WorldKnown : !m_WorldKnown) return; // then all below has forgotten as well
    m_WorldKnown = false;
    if (size) m_SizeKnown = false;
    // Without a rectangle a child has size 0 whatever is above it, so sizes below it can't change;
    // only places are forgotten there.
    for (auto& child : m_Children) child->Forget(size && child->m_Rect);
}

glm::vec2 Node::Size() const {
    if (!m_Rect) return glm::vec2(0);
    if (!m_SizeKnown) {
        glm::vec2 around = m_Parent ? m_Parent->Size() : glm::vec2(0);
        // Between anchors 0 and 1 in a parent 400 wide, an extra of -20 gives 380. With both
        // anchors equal the extra alone is the size.
        m_Size = (m_Rect->anchorMax - m_Rect->anchorMin) * around + m_Rect->extra;
        m_SizeKnown = true;
    }
    return m_Size;
}

Box Node::Area() const {
    if (!m_Rect) return {};
    // The pivot is the origin: a width of 100 with pivot 0.5 reaches from -50 to 50.
    glm::vec2 size = Size(), min = -m_Rect->pivot * size;
    return {min, min + size};
}

Box Node::WorldArea() const { return World().Around(Area()); }

namespace {
// Where the pivot lies when Rect::position is 0, in the parent's space.
glm::vec2 AnchorPoint(const Rect& rect, const Node* parent) {
    if (!parent) return glm::vec2(0);
    Box around = parent->Area();
    // In a parent from -200 to 200, anchors 0 and 1 with pivot 0.25 give -200 + 400 * 0.25 = -100.
    return around.min + around.Size() * glm::mix(rect.anchorMin, rect.anchorMax, rect.pivot);
}
} // namespace

glm::vec3 Node::Position() const {
    if (!m_Rect) return m_Position;
    // With a rectangle, x and y come from it and only z from m_Position.
    return {AnchorPoint(*m_Rect, m_Parent) + m_Rect->position, m_Position.z};
}

void Node::SetPosition(glm::vec3 position) {
    if (m_Rect) m_Rect->position = glm::vec2(position) - AnchorPoint(*m_Rect, m_Parent);
    m_Position = position;
    m_Moved = true;
    Forget(false);
}

void Node::SetAngle(float degrees) {
    if (m_Angle == degrees) return;
    m_Angle = degrees;
    m_Moved = true;
    Forget(false);
}

void Node::SetScale(glm::vec3 scale) {
    if (m_Scale == scale) return;
    m_Scale = scale;
    m_Moved = true;
    Forget(false);
}

const Affine& Node::World() const {
    if (!m_WorldKnown) {
        Affine own = Affine::Make(Position(), m_Angle, m_Scale);
        m_World = m_Parent ? m_Parent->World() * own : own;
        m_WorldKnown = true;
    }
    return m_World;
}

glm::vec3 Node::WorldPosition() const {
    const Affine& world = World();
    return {world.tx, world.ty, world.z};
}

void Node::SetWorldPosition(glm::vec3 position) {
    if (!m_Parent) return SetPosition(position);
    const Affine& around = m_Parent->World();
    // Undoes the parent's depth: z 10 below a parent at 2 with depthScale 2 gives 4. A scale of 0
    // can't be undone, and 0 is taken.
    float depth = around.depthScale == 0 ? 0 : (position.z - around.z) / around.depthScale;
    SetPosition(glm::vec3(m_Parent->ToLocal(position), depth));
}

glm::vec3 Node::WorldScale() const { return m_Parent ? m_Parent->WorldScale() * m_Scale : m_Scale; }

void Node::SetWorldScale(glm::vec3 scale) {
    glm::vec3 around = m_Parent ? m_Parent->WorldScale() : glm::vec3(1);
    // A world scale of 3 below a parent of 2 gives 1.5. Where the parent's is 0, no value would
    // reach the wish, and it is kept undivided.
    for (int i = 0; i < 3; ++i) scale[i] = around[i] == 0 ? scale[i] : scale[i] / around[i];
    SetScale(scale);
}

const Rect& Node::GetRect() const {
    static const Rect none;
    return m_Rect ? *m_Rect : none;
}

void Node::SetRect(const Rect& rect) {
    if (m_Rect && *m_Rect == rect) return;
    glm::vec2 before = Size();
    bool first = !m_Rect;
    // Makes a new Rect, so a reference from an earlier GetRect must not be used after this.
    m_Rect = std::make_unique<Rect>(rect);
    m_Moved = true;
    // A node that had no rectangle never knew its size, yet children may have measured themselves
    // against 0; Forget would stop here and leave them so.
    m_SizeKnown = m_WorldKnown = true; // so that Forget goes down
    Forget(true);
    // A change that only shifts the rectangle tells no component; the first rectangle is told even
    // when its size is 0.
    if (!first && Size() == before) return;
    Tell(&Component::OnRectChanged, true);
    if (m_Parent) m_Parent->Tell(&Component::OnChildrenChanged, false);
}

void Node::SetSize(glm::vec2 size) {
    Rect rect = GetRect();
    glm::vec2 around = m_Parent ? m_Parent->Size() : glm::vec2(0);
    // Size solved for extra: 380 wanted between anchors 0 and 1 of a 400 wide parent gives -20. If
    // the anchors differ, the size still follows the parent later.
    rect.extra = size - (rect.anchorMax - rect.anchorMin) * around;
    SetRect(rect);
}

// ---------------------------------------------------------------- components

Component* Node::Join(Component* component) {
    Ref<Component> kept(component);
    component->m_Node = this;
    component->m_NodeMemory = Ref<Object>(this);
    // The component is given back even so, already ended, so Add<T> does not return null here.
    if (!Alive() || m_Ending) {
        Log::Error("{} can't join {}, which is destroyed", component->Class().name, Path());
        component->EndLife();
        Scene::Bury(Ref<Object>(component));
        return component;
    }
    static std::uint64_t joined = 0;
    // One count for all nodes, so it orders components by when they joined, across the whole
    // world.
    component->m_Joined = ++joined;
    m_Components.push_back(kept);
    // In a template neither OnAdded nor Refresh may run.
    if (m_Loose) return component;
    Safely(*component, [&] { component->OnAdded(); });
    component->Refresh();
    return component;
}

Component* Node::Add(std::string_view className) {
    const ComponentClass* type = ComponentClass::Find(className);
    // A class that is known but has no `create` ends in the same error as an unknown one.
    if (type && type->create) return Join(type->create());
    Log::Error("{}: no component class \"{}\"", Path(), className);
    return nullptr;
}

void Node::Tell(void (Component::*hook)(), bool below) {
    if (m_Loose) return;
    for (auto components = m_Components; auto& component : components)
        if (component) Safely(*component, [&] { (component.Raw()->*hook)(); });
    // Reads the children after this node's own hooks have run, so a child they added is told and
    // one they moved away is not.
    if (below)
        for (auto children = m_Children; auto& child : children)
            if (child && child->m_Parent == this) child->Tell(hook, true);
}
