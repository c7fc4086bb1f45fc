/*
 * Turns a template's XML into a Markup tree with parts, other templates and parameters filled in.
 * Read parses the text into a Source and hands it to an Expander, whose File sends the top
 * elements through Element; the element's name decides whether it is copied, expanded as a part or
 * read as another template. m_Source names the file being walked and is swapped and put back
 * around nodes of another file, so that messages give the right place. Scopes live on the call
 * stack and lead from a part to its user. The kit is built at first need and only read afterwards.
 */
#include "engine/scene/Markup.h"

#include "engine/core/Log.h"
#include "engine/core/Words.h"
#include "engine/files/Asset.h"
#include "engine/scene/Placement.h"

#include <algorithm>
#include <map>
#include <pugixml.hpp>

namespace {

// A file as it was written.
struct Source {
    // Begin shares it with the Markup it makes, which can therefore name the file after the Source
    // is gone.
    std::shared_ptr<const std::string> file;
    pugi::xml_document document;
    // Byte offsets of the '\n' characters in rising order, which the binary search in Line needs.
    std::vector<std::ptrdiff_t> ends; // of its lines

    Source(std::string path, std::string_view text) : file(std::make_shared<std::string>(std::move(path))) {
        for (std::size_t end = text.find('\n'); end != text.npos; end = text.find('\n', end + 1)) ends.push_back(std::ptrdiff_t(end));
        // load_buffer copies the text, so the caller's view need not outlive the Source. Naming
        // UTF-8 avoids a conversion, and pugixml's offsets count the same bytes as `ends`.
        auto result = document.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8);
        if (!result) throw std::runtime_error(fmt::format("{}:{}: {}", *file, Line(result.offset), result.description()));
    }
    // Counts the line ends before the offset. In "<a>\n<b/>" the only end is at 3: offset 5 gives
    // 1 + 1 = 2, and offset 3, the end itself, still gives 1.
    int Line(std::ptrdiff_t offset) const { return 1 + int(std::ranges::lower_bound(ends, offset) - ends.begin()); }
};

// Owns nothing. The node lives in the source's document, so the Source must outlive the Part and
// keep its address.
struct Part {
    const Source* source;
    pugi::xml_node node;
};
using Parts = std::map<std::string, Part, std::less<>>;

// A part that is being put in.
struct Scope {
    std::string_view name;
    // Holds the part's own attributes with their defaults first, then node attributes that only
    // the user wrote. The names are views into the XML, the values are copies.
    std::vector<std::pair<std::string_view, std::string>> values; // of its parameters

    // What its user writes inside goes to <child-nodes/>, and means what it means there.
    const Source* userSource;
    pugi::xml_node user;
    // Null when the part is used straight from a template. Followed outwards, it gives the parts
    // whose bodies are being expanded, which is how UsePart finds a loop.
    const Scope* userScope;

    const std::string* Find(std::string_view name) const {
        auto found = std::ranges::find(values, name, &std::pair<std::string_view, std::string>::first);
        return found == values.end() ? nullptr : &found->second;
    }
};

bool IsWordPart(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' || c == '_'; }
// Element asks this before it looks for parts, so a part needs a name that does not start with a
// capital letter.
bool IsComponent(std::string_view name) { return !name.empty() && name[0] >= 'A' && name[0] <= 'Z'; }

std::string PathOf(const std::string& key) { return "content/" + key + ".xml"; }

class Expander {
public:
    Expander(const Parts& kit, const Source& source, std::vector<Markup>& clips) : m_Kit(kit), m_Source(&source), m_Clips(clips) {}

    // Parts and clips of the file's own may stand beside its root.
    Markup File(const std::string& key) {
        m_Keys.push_back(key);
        Markup holder;
        pugi::xml_node root;
        for (pugi::xml_node node : m_Source->document.children()) {
            if (std::string_view(node.name()) == "part") {
                // The children are taken in order, so a part is known only to elements after it.
                // Of two with one name the later replaces the earlier.
                m_Own.insert_or_assign(node.attribute("name").value(), Part{m_Source, node});
                continue;
            }
            Element(node, nullptr, holder);
            // A clip leaves `holder` empty and so is not taken for the root.
            if (!root && !holder.children.empty()) root = node;
        }
        // This also refuses a lone component at the top, and a root that its own `if` has left
        // out.
        if (holder.children.size() != 1 || holder.children[0].name != "node")
            throw std::runtime_error(fmt::format("{}: a template has one root node", *m_Source->file));
        Markup& made = holder.children[0];
        // Asks the element as written, because a part used as root already carries the part's name
        // in `made`. The key "Assets/ui/cup.prefab" gives "cup"; without a slash npos + 1 is 0 and
        // the name starts at the front.
        if (!root.attribute("name")) {
            std::string_view name = std::string_view(key).substr(key.rfind('/') + 1);
            made.Set("name", std::string(name.substr(0, name.find('.'))));
        }
        return std::move(made);
    }

    // An element with its attributes and all below it as they stand; of a node only itself.
    Markup Copy(pugi::xml_node node, const Scope* scope) const {
        Markup made = Begin(node);
        for (auto attribute : node.attributes()) {
            if (std::string_view(attribute.name()) == "if") continue;
            made.attributes.emplace_back(attribute.name(), Fill(attribute.value(), scope, made));
        }
        // Element walks the children of a node itself, since they may be parts or templates that a
        // plain copy would not expand.
        if (made.name == "node") return made;
        made.text = Trim(Fill(node.child_value(), scope, made));
        for (pugi::xml_node child : node.children())
            if (child.type() == pugi::node_element && Wanted(child, scope)) made.children.push_back(Copy(child, scope));
        return made;
    }

private:
    const Parts& m_Kit;
    Parts m_Own;
    const Source* m_Source;
    std::vector<Markup>& m_Clips;
    std::vector<std::string> m_Keys; // of the templates that are being put into each other

    Markup Begin(pugi::xml_node node) const {
        Markup made;
        made.name = node.name();
        made.file = m_Source->file;
        made.line = m_Source->Line(node.offset_debug());
        return made;
    }

    // "$icon" and "${icon}" stand for the part's parameter.
    std::string Fill(std::string_view text, const Scope* scope, const Markup& where) const {
        // Outside a part there are no parameters, and a '$' stays in the text as it is.
        if (!scope) return std::string(text);
        std::string filled;
        // With icon "cup", "a-${icon}.png" gives "a-", then "cup", then the rest ".png". A value
        // that was put in is not searched for '$' again.
        while (true) {
            std::size_t dollar = text.find('$');
            filled += text.substr(0, dollar);
            if (dollar == text.npos) return filled;
            text.remove_prefix(dollar + 1);
            bool braces = text.starts_with('{');
            if (braces) text.remove_prefix(1);
            // A '-' belongs to the name: "$icon-big" asks for "icon-big", so "${icon}-big" is the
            // way to put text right behind a value.
            std::string_view name = text.substr(0, std::ranges::find_if_not(text, IsWordPart) - text.begin());
            if (const std::string* value = scope->Find(name)) filled += *value;
            else where.Error(fmt::format("<{}> has no parameter \"{}\"", scope->name, name));
            // The added 1 is for the closing brace. When "${icon" ends the text, 5 are asked for
            // and 4 are left; remove_prefix must not go past the end.
            text.remove_prefix(std::min(name.size() + braces, text.size()));
        }
    }

    // if="$icon" leaves an element out when the value is empty, 0 or false.
    bool Wanted(pugi::xml_node node, const Scope* scope) const {
        auto condition = node.attribute("if");
        if (!condition) return true;
        std::string value = Fill(condition.value(), scope, Begin(node));
        // The text is compared exactly, so "0.0" or "False" keeps the element.
        return !value.empty() && value != "0" && value != "false";
    }

    void Element(pugi::xml_node node, const Scope* scope, Markup& into) {
        if (node.type() != pugi::node_element || !Wanted(node, scope)) return;
        std::string_view name = node.name();
        if (IsComponent(name)) {
            into.children.push_back(Copy(node, scope));
        } else if (name == "node") {
            Markup made = Copy(node, scope);
            for (pugi::xml_node child : node.children()) Element(child, scope, made);
            into.children.push_back(std::move(made));
        } else if (name == "clip") {
            // However deep it stands, a clip goes to the flat list and leaves nothing in the tree.
            m_Clips.push_back(Copy(node, scope));
        } else if (name == "child-nodes") {
            if (!scope) return Begin(node).Error("<child-nodes/> belongs into a part");
            // The nodes that follow were written in the user's file, so lines must be counted
            // there until the part's body goes on.
            const Source* source = std::exchange(m_Source, scope->userSource);
            // Components are passed over because AddComponents joins them to the part's root. With
            // userScope a '$' in these nodes means a parameter of the part around the user, not of
            // this one.
            for (pugi::xml_node child : scope->user.children())
                if (!IsComponent(child.name())) Element(child, scope->userScope, into);
            m_Source = source;
        } else if (name == "use") {
            UseTemplate(node, scope, into);
        } else {
            UsePart(node, scope, into);
        }
    }

    void UsePart(pugi::xml_node node, const Scope* scope, Markup& into) {
        std::string_view name = node.name();
        Markup made = Begin(node);
        // The template's own parts come first even inside the body of a kit part, so a template
        // can replace a part that the kit builds on.
        const Parts& parts = m_Own.contains(name) ? m_Own : m_Kit;
        auto found = parts.find(name);
        if (found == parts.end()) return made.Error(fmt::format("no part <{}>", name));
        // Nodes handed to <child-nodes/> run in the user's scope, so <box><box/></box> in a
        // template is fine, while a <box> in the body of box itself is caught here.
        for (auto* around = scope; around; around = around->userScope)
            if (around->name == name) return made.Error(fmt::format("the part <{}> contains itself", name));
        const Part& part = found->second;

        // Must be made before m_Source changes below, as it keeps the user's source for
        // <child-nodes/>.
        Scope inner{name, {}, m_Source, node, scope};
        for (auto parameter : part.node.attributes())
            if (std::string_view(parameter.name()) != "name") inner.values.emplace_back(parameter.name(), parameter.value());
        for (auto attribute : node.attributes()) {
            std::string_view key = attribute.name();
            auto known = std::ranges::find(inner.values, key, &std::pair<std::string_view, std::string>::first);
            // Filled with the outer scope: in <button label="$title"/> the title belongs to the
            // part around the button.
            if (known != inner.values.end()) known->second = Fill(attribute.value(), scope, made);
            else if (Markup::IsNodeAttribute(key)) inner.values.emplace_back(key, Fill(attribute.value(), scope, made));
            else if (key != "if") made.Error(fmt::format("<{}> has no parameter \"{}\"", name, key));
        }
        made.name = "node";
        made.attributes.emplace_back("name", name);
        // Defaults that the part declares for node attributes reach the node here too, unless the
        // user gave another value.
        for (auto& [key, value] : inner.values)
            if (Markup::IsNodeAttribute(key)) made.Set(key, value);

        const Source* source = std::exchange(m_Source, part.source);
        for (pugi::xml_node child : part.node.children()) Element(child, &inner, made);
        m_Source = source;
        // Comes after the body, so that the part's own components are there to be changed, and
        // after m_Source is back, since these were written by the user.
        AddComponents(node, scope, made);
        into.children.push_back(std::move(made));
    }

    // <use key="Assets/…/cup.prefab" at="0 20"/> puts another template in.
    void UseTemplate(pugi::xml_node node, const Scope* scope, Markup& into) {
        Markup use = Copy(node, scope);
        const std::string* key = use.Find("key");
        if (!key) return use.Error("<use> names no key");
        // m_Keys holds only the chain of templates around this one. Using the same template twice
        // side by side is allowed, because `inner` works on its own copy of the list.
        if (std::ranges::count(m_Keys, *key)) return use.Error(fmt::format("the template {} contains itself", *key));
        // A template that can't be read or has no single root costs only this <use>: the message
        // names its line and the rest goes on.
        try {
            Source source(PathOf(*key), Assets::ReadText(*key, ".xml"));
            // Starts without parts of its own, so those of this template are not known inside the
            // other one. Clips of both end up in the same list.
            Expander inner(m_Kit, source, m_Clips);
            inner.m_Keys = m_Keys;
            Markup made = inner.File(*key);
            for (auto& [name, value] : use.attributes) {
                if (Markup::IsNodeAttribute(name)) made.Set(name, value);
                else if (name != "key") use.Error(fmt::format("<use> has no \"{}\"", name));
            }
            AddComponents(node, scope, made);
            for (pugi::xml_node child : node.children())
                if (!IsComponent(child.name())) Element(child, scope, made);
            into.children.push_back(std::move(made));
        } catch (const std::exception& error) { use.Error(error.what()); }
    }

    // Components written inside a part join its root. One that is there already takes the new values.
    void AddComponents(pugi::xml_node node, const Scope* scope, Markup& root) {
        for (pugi::xml_node child : node.children()) {
            if (!IsComponent(child.name()) || !Wanted(child, scope)) continue;
            Markup added = Copy(child, scope);
            // Given <Image file="a" tint="1"/> in the part and <Image tint="2"/> from the user,
            // the result has file "a" and tint "2". Child elements are added behind those already
            // there.
            auto known = std::ranges::find(root.children, added.name, &Markup::name);
            if (known == root.children.end()) {
                root.children.push_back(std::move(added));
                continue;
            }
            // Later messages about the component then point to what the user wrote.
            known->file = added.file, known->line = added.line;
            for (auto& [name, value] : added.attributes) known->Set(name, value);
            std::ranges::move(added.children, std::back_inserter(known->children));
        }
    }
};

// Everything below content/kit, read once: <part> files by their name, and clips.
struct Kit {
    // Behind pointers, because `parts` keeps addresses of these sources while the vector grows.
    std::vector<std::unique_ptr<Source>> sources;
    Parts parts;
    std::map<std::string, Markup, std::less<>> clips;

    Kit() {
        std::vector<Markup> none;
        for (std::string key : Assets::Keys()) {
            // The first dot must be the one of ".xml": "kit/ui/toast.xml" is read,
            // "kit/ui/toast.old.xml" is not.
            if (!key.starts_with("kit/") || key.find('.') != key.size() - 4 || !key.ends_with(".xml")) continue;
            key.resize(key.size() - 4);
            std::string name = key.substr(key.rfind('/') + 1);
            try {
                auto& source = *sources.emplace_back(std::make_unique<Source>(PathOf(key), Assets::ReadText(key, ".xml")));
                for (pugi::xml_node node : source.document.children()) {
                    std::string_view kind = node.name();
                    // The file name counts here, not the name attribute, and emplace keeps the
                    // part that was read first.
                    if (kind == "part") parts.emplace(name, Part{&source, node});
                    if (kind != "clip") continue;
                    const std::string clip = node.attribute("name").value();
                    if (!clips.emplace(clip, Expander(parts, source, none).Copy(node, nullptr)).second)
                        Log::Error("{}: the kit has a clip \"{}\" already", PathOf(key), clip);
                }
            } catch (const std::exception& error) { Log::Error("{}", error.what()); }
        }
    }
    static const Kit& The() {
        // C++ lets one thread build this while others wait. Kit() must not call The() itself,
        // which is why it uses an Expander directly.
        static const Kit kit;
        return kit;
    }
};

} // namespace

// The pointer is into `attributes` and may dangle once Set adds another one.
const std::string* Markup::Find(std::string_view attribute) const {
    for (auto& [name, value] : attributes)
        if (name == attribute) return &value;
    return nullptr;
}
void Markup::Set(std::string_view attribute, std::string value) {
    auto found = std::ranges::find(attributes, attribute, &std::pair<std::string, std::string>::first);
    if (found != attributes.end()) found->second = std::move(value);
    else attributes.emplace_back(attribute, std::move(value));
}
std::string Markup::Where() const { return fmt::format("{}:{}", file ? *file : "", line); }
void Markup::Error(std::string_view text) const { Log::Error("{}: {}", Where(), text); }

// The fields of Placement are the list, so a field added there is accepted on parts and on <use>
// as well.
bool Markup::IsNodeAttribute(std::string_view name) { return Fields::Of<Placement>().Find(name); }

Markup Markup::Read(std::string_view text, const std::string& key, std::vector<Markup>& clips) {
    // May go away on return, since the result holds copies of the strings and a share in the file
    // name.
    Source source(PathOf(key), text);
    return Expander(Kit::The().parts, source, clips).File(key);
}

const Markup* Markup::KitClip(std::string_view name) {
    auto found = Kit::The().clips.find(name);
    return found == Kit::The().clips.end() ? nullptr : &found->second;
}
