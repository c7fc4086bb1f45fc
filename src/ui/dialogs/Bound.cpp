/*
 * Ties the fields of a class to nodes below a root. Marks enter themselves in their owner's linked
 * list while the owner is being built, and Bind later walks that list in the same order: child
 * marks fill references, touch marks put callbacks on buttons. LostPaths walks the same list but
 * only looks. The callbacks share a flag with the owner, which the owner's destructor clears.
 */
#include "ui/dialogs/Bound.h"

#include "engine/core/Log.h"
#include "ui/touch/YmUITouchMask.h"

#include <cxxabi.h>

namespace {
// The demangled name comes from malloc, hence std::free. When demangling fails the raw name is
// given.
std::string Readable(const char* type) {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type, nullptr, nullptr, &status), std::free);
    return name ? name.get() : type;
}
// Indexed by the value of TouchKind, so the order must stay that of the enum.
constexpr std::string_view NamesInLog[] = {"YmUIButtonAttribute",    "YmUIDoubleTouchAttribute", "YmUILongTouchAttribute",
                                           "YmUITouchDownAttribute", "YmUITouchUpAttribute",     "YmUITouchMaskAttribute"};
} // namespace

Bound::~Bound() {
    // The flag exists only after the first Bind. Callbacks hold it through their own shared
    // pointer, so they can still read it when the owner is gone.
    if (m_Listens) *m_Listens = false;
}

std::string Bound::BoundClass() const { return Readable(typeid(*this).name()); }

std::vector<Ref<YmUIButton>> Bound::Bind(Node& root, bool overrideAll) {
    // Later calls keep the same flag, so callbacks from earlier binds are silenced too.
    if (!m_Listens) m_Listens = std::make_shared<bool>(true);
    std::vector<Ref<YmUIButton>> buttons;
    for (Mark* mark = m_First; mark; mark = mark->m_Next) mark->Bind(root, overrideAll, *this, buttons);
    return buttons;
}

std::vector<std::string> Bound::LostPaths(const Node& root) const {
    std::vector<std::string> lost;
    for (Mark* mark = m_First; mark; mark = mark->m_Next) mark->Check(root, lost);
    return lost;
}

// Appends to the owner's list: the first mark sets m_First, a later one the m_Next of the mark
// before it. Bound must already be constructed, as it is when it is a base class and the marks are
// members.
Mark::Mark(Bound* owner) {
    (owner->m_Last ? owner->m_Last->m_Next : owner->m_First) = this;
    owner->m_Last = this;
}

// ---------------------------------------------------------------- children

Node* ChildMark::FindNode(Node& root, const Bound& owner) const {
    Node* node = root.Find(m_Path);
    if (!node && !m_MayMiss) Log::Warning("YmUIObject [{}] 未找到节点:{}", owner.BoundClass(), m_Path);
    return node;
}

// The type is read as a C string through data(), so it must end in a zero, as typeid names do.
void ChildMark::Missing(const Bound& owner, std::string_view type) const {
    if (!m_MayMiss)
        Log::Warning("YmUIObject [{}]->[{}] [{}] 没有找到绑定的脚本，脚本需要继承Component或YmUIComponent!", owner.BoundClass(), m_Path,
                     Readable(type.data()));
}

void ChildMark::Check(const Node& root, std::vector<std::string>& lost) const {
    if (!m_MayMiss && !root.Find(m_Path)) lost.emplace_back(m_Path);
}

// ---------------------------------------------------------------- handlers

void TouchMark::Bind(Node& root, bool, Bound& owner, std::vector<Ref<YmUIButton>>& buttons) {
    for (std::string_view path : m_Paths) {
        Node* node = root.Find(path);
        if (!node) {
            if (!m_Options.mayMiss) Log::Warning("[{}][{}] 未找到对象: {}", owner.BoundClass(), NamesInLog[int(m_Kind)], path);
            continue;
        }
        // The flag is tested before anything else, because the mark and the owner may both be gone
        // when the button calls.
        auto call = [this, path, &owner, listens = owner.m_Listens] {
            if (*listens) Run(path, owner);
        };
        // A touch mask takes this kind, so no button is added and none is returned.
        if (m_Kind == TouchKind::PressInside) {
            node->GetOrAdd<YmUITouchMask>()->SetTouchDownCallBack(call);
            continue;
        }
        auto* button = node->Get<YmUIButton>();
        if (!button) {
            button = node->Add<YmUIButton>();
            button->m_Class = owner.BoundClass();
            button->m_Path = path;
        }
        // Only ever switched on here, so one quick handler is enough for a button shared by
        // several.
        if (m_Options.quick || m_Kind == TouchKind::DoubleTap) button->m_CanQuickTouch = true;
        switch (m_Kind) {
        case TouchKind::Tap: button->SetTouchedCallBack(call); break;
        case TouchKind::DoubleTap: button->SetDoubleTouchCallBack(call); break;
        case TouchKind::LongPress: button->SetLongTouchCallBack(call, m_Options.delta); break;
        case TouchKind::TouchDown: button->SetTouchDownCallBack(call); break;
        case TouchKind::TouchUp:
            button->SetTouchUpCallBack([call](bool pressed) {
                if (pressed) call();
            });
            break;
        case TouchKind::PressInside: break;
        }
        // Double taps and long presses leave the scaling alone: a Tap with scale false keeps it
        // off though a LongPress follows on the same button.
        if (m_Kind != TouchKind::DoubleTap && m_Kind != TouchKind::LongPress) button->m_EnableTouchScaleAni = m_Options.scale;
        buttons.emplace_back(button);
    }
}

void TouchMark::Check(const Node& root, std::vector<std::string>& lost) const {
    for (std::string_view path : m_Paths)
        if (!m_Options.mayMiss && !root.Find(path)) lost.emplace_back(path);
}

// The owner may end inside its own handler.
void TouchMark::Run(std::string_view path, const Bound& owner) const {
    // Held to the end of the method, since the catch still reads the owner and this mark after the
    // handler.
    Ref<Object> kept(m_Owner);
    if (!kept) return;
    try {
        m_Call();
    } catch (const std::exception& error) {
        Log::Error("[{}:{}][{}], Error:{}", NamesInLog[int(m_Kind)], path, owner.BoundClass(), error.what());
    }
}
