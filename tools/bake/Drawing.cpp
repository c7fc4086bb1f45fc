/*
 * Composes self-contained SVG texts from picture sources or from single lines of a picture list. A
 * Composer parses one source, gathers the sheets it may borrow from, replaces stretchable parts by
 * copies with their expressions worked out, copies in the definitions referred to, and last turns
 * icons and nested sources into images with hashed names. The order matters: parts bring new
 * references with them, and how large an image is seen can only be told from the complete tree.
 * Parsed sheets are shared between drawings through one cache behind a lock.
 */
#include "Drawing.h"

#include <duktape.h>
#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <pugixml.hpp>
#include <set>
#include <sstream>

#include "Raster.h"

using pugi::xml_attribute;
using pugi::xml_document;
using pugi::xml_node;

// ---------------------------------------------------------------- small helpers on nodes

static xml_attribute HrefOf(xml_node node) {
    xml_attribute href = node.attribute("href");
    return href ? href : node.attribute("xlink:href");
}

// Reading stops at the first thing that is no number, so "0 0 auto 5" gives only two. Callers
// check the count and so notice malformed lists.
static std::vector<double> Numbers(const std::string& text) {
    std::string spaced = text;
    std::ranges::replace(spaced, ',', ' ');
    std::istringstream in(spaced);
    std::vector<double> out;
    for (double n; in >> n;) out.push_back(n);
    return out;
}

static void Set(xml_node node, const char* name, const std::string& value) {
    xml_attribute attribute = node.attribute(name);
    (attribute ? attribute : node.append_attribute(name)).set_value(value.c_str());
}

template <class Visit>
static void ForEachNode(xml_node node, const Visit& visit) { // the node itself first; a visit may replace what lies below
    visit(node);
    // The sibling is fetched before the child is visited, so that the walk goes on even if the
    // child is taken out of the tree.
    for (xml_node child = node.first_child(), next; child; child = next) {
        next = child.next_sibling();
        ForEachNode(child, visit);
    }
}

// Multiplies the factors of scale and matrix and passes over the others, such as translate and
// rotate. "translate(5 5) scale(2 3)" gives 3, the larger side; a matrix counts with the root of
// its determinant, so "matrix(2 0 0 2 9 9)" gives 2.
static double ScaleOf(const std::string& transform) { // how much larger things inside appear
    double scale = 1;
    for (size_t at = 0, open; (open = transform.find('(', at)) != transform.npos; at = transform.find(')', open)) {
        size_t name = transform.find_last_of(" ,)", open);
        std::string kind = transform.substr(name == transform.npos ? 0 : name + 1, open - (name == transform.npos ? 0 : name + 1));
        std::vector<double> n = Numbers(transform.substr(open + 1, transform.find(')', open) - open - 1));
        if (kind == "scale" && !n.empty()) scale *= std::max(std::abs(n[0]), std::abs(n.back()));
        if (kind == "matrix" && n.size() == 6) scale *= std::sqrt(std::abs(n[0] * n[3] - n[1] * n[2]));
    }
    return scale;
}

// ---------------------------------------------------------------- the expressions in braces of stretchable parts

class Script {
public:
    // Arrays have no includes in ES5, which Duktape follows, so the expressions get one here. text
    // rounds to two decimals, and the unary plus drops idle zeros: 3.14159 becomes "3.14" and 4
    // stays "4".
    Script() : m_Heap(duk_create_heap_default(), duk_destroy_heap) {
        Run("function text(v) { return typeof v === 'number' ? String(+v.toFixed(2)) : String(v) }"
            "Array.prototype.includes = function(v) { return this.indexOf(v) >= 0 }; 0");
    }

    // Replaces the whole values object, so nothing is left over from the part before. The defaults
    // are the inside of an object literal; the options given then override them. What reads as a
    // number becomes one, so that w+4 adds instead of joining texts; "green" stays text, and an
    // empty option becomes 0.
    void SetValues(const std::string& defaults, const std::map<std::string, std::string>& values) {
        std::string code = "values = {" + defaults + "}; ";
        for (auto& [name, value] : values) {
            std::string quoted = nlohmann::json(value).dump();
            code += fmt::format("values[{0}] = isNaN({1}) ? {1} : +{1}; ", nlohmann::json(name).dump(), quoted);
        }
        Run(code + "0");
    }

    // An expression ends at the first closing brace, so it can't hold braces itself. Because of
    // the with, bare names such as w mean the values set last, and globals such as Math remain in
    // reach.
    std::string Fill(std::string_view text) { // "{w+4}" → "168"
        std::string out;
        for (size_t at = 0;;) {
            size_t open = text.find('{', at), close = text.find('}', open);
            out += text.substr(at, open - at);
            if (open == text.npos || close == text.npos) return out;
            out += Run("with (values) text(" + std::string(text.substr(open + 1, close - open - 1)) + ")");
            at = close + 1;
        }
    }

private:
    // A protected call leaves either the result or the error on top of the stack, so one pop
    // serves both. The text is copied before the pop, as it belongs to the stack entry, and the
    // throw comes after it, so that the heap can be used again.
    std::string Run(const std::string& code) {
        bool failed = duk_peval_string(m_Heap.get(), code.c_str()) != 0;
        std::string result = duk_safe_to_string(m_Heap.get(), -1);
        duk_pop(m_Heap.get());
        if (failed) throw std::runtime_error(fmt::format("{} in {}", result, code));
        return result;
    }
    std::unique_ptr<duk_hthread, void (*)(duk_hthread*)> m_Heap;
};

// ---------------------------------------------------------------- sheets: what a source may refer to

struct Drawings::Sheet {
    // FromLine parses this text anew, because lifting an element tears down the tree around it and
    // doc is shared.
    std::string text;
    xml_document doc;
    std::map<std::string, xml_node> parts;       // stretchable
    // An id deep inside a definition leads to the whole child of defs that holds it. Where an id
    // occurs twice, the first stays. The nodes are handles into doc and live no longer than it
    // does.
    std::map<std::string, xml_node> definitions; // by each id that they hold
};

struct Drawings::Loaded {
    // Guards sheets, which const methods fill on first use.
    std::mutex lock;
    std::map<fs::path, std::unique_ptr<Sheet>> sheets;
};

// The icons are kept by reference, so they must outlive this object.
Drawings::Drawings(fs::path kitFolder, const Icons& icons)
    : m_KitFolder(std::move(kitFolder)), m_Icons(icons), m_Loaded(std::make_unique<Loaded>()) {}
// Defined here because the unique_ptr can only delete Loaded where that type is complete.
Drawings::~Drawings() = default;

// pugixml copies the buffer, so text needn't outlive the call. By default it leaves out comments
// and the XML declaration, so these may stand before the root element.
static void Parse(const std::string& text, const fs::path& file, xml_document& doc) {
    pugi::xml_parse_result result = doc.load_buffer(text.data(), text.size());
    if (!result) throw SourceError(file, LineAt(text, size_t(result.offset)), result.description());
    if (std::string_view(doc.first_child().name()) != "svg") throw SourceError(file, 1, "its first element must be <svg>");
}

// The lock is held while reading and parsing, so a sheet isn't parsed twice at once. The slot is
// filled only after success: a failure leaves it empty, and the next call tries again. The
// reference stays good as the map grows, since the sheet sits behind a pointer and isn't removed.
const Drawings::Sheet& Drawings::Load(const fs::path& file) const {
    std::lock_guard guard(m_Loaded->lock);
    std::unique_ptr<Sheet>& sheet = m_Loaded->sheets[file];
    if (sheet) return *sheet;
    auto loaded = std::make_unique<Sheet>();
    loaded->text = ReadFile(file);
    Parse(loaded->text, file, loaded->doc);
    ForEachNode(loaded->doc.first_child(), [&](xml_node defs) {
        if (std::string_view(defs.name()) != "defs") return;
        for (xml_node definition : defs.children()) {
            // Parts are listed apart, and the ids inside them aren't recorded: their braces mean
            // nothing until a use supplies the values.
            if (std::string_view(definition.attribute("class").value()) == "part") {
                loaded->parts.emplace(definition.attribute("id").value(), definition);
                continue;
            }
            ForEachNode(definition, [&](xml_node n) {
                if (xml_attribute id = n.attribute("id")) loaded->definitions.emplace(id.value(), definition);
            });
        }
    });
    return *(sheet = std::move(loaded));
}

// ---------------------------------------------------------------- from source to drawing

class Drawings::Composer {
public:
    // What isn't in the text itself is the fault of the line that asked for it, where there is one.
    Composer(const Drawings& all, fs::path file, std::string text, fs::path asker = {}, int line = 0)
        : m_All(all), m_File(std::move(file)), m_Text(std::move(text)), m_Asker(std::move(asker)), m_Line(line) {
        // The parameters have been moved from by now, hence the members. Fault later counts lines
        // in this same m_Text.
        Parse(m_Text, m_File, m_Doc);
        m_Root = m_Doc.first_child();
    }

    xml_node Root() { return m_Root; }
    void Lend(const fs::path& file) { m_Sheets.push_back(&m_All.Load(file)); }

    // Leaves nothing but one element that names its box: as it stands, or a stretchable part built with the options given.
    void Lift(const std::string& reference) {
        std::string id = Reference(reference).name;
        xml_node found = m_Root.find_node([&](xml_node n) { return id == n.attribute("id").value() && n.attribute("data-box"); });
        if (!found) throw Fault(m_Root, fmt::format("no element \"{}\" with a data-box", id));
        std::string box = found.attribute("data-box").value();
        std::vector<double> n = Numbers(box);
        if (n.size() != 4) throw Fault(found, "data-box holds x y width height");
        xml_node only;
        if (std::string_view(found.attribute("class").value()) == "part") {
            // Only a reference is left here; BuildParts makes the part from it in Finish. It
            // carries no width or height, so w and h come from the options or from the part's
            // defaults.
            only = m_Root.append_child("use");
            Set(only, "href", "part:" + reference);
        } else {
            // The element alone becomes the picture and data-box is its view box, so the transform
            // that placed it on the sheet has to go.
            found.remove_attribute("transform");
            only = m_Root.append_move(found);
        }
        while (m_Root.first_child() != only) m_Root.remove_child(m_Root.first_child());
        // A data-box of "10 20 96 84" makes a picture of 96 by 84, unless FromLine then sets
        // another size.
        Set(m_Root, "viewBox", box);
        Set(m_Root, "width", fmt::format("{}", n[2]));
        Set(m_Root, "height", fmt::format("{}", n[3]));
    }

    Drawing Finish() {
        std::istringstream lenders(m_Root.attribute("data-with").value());
        // Sheets are searched in the order in which they are lent: one lifted from comes first,
        // then those named here, then the kit, and the source's own parts last.
        for (std::string name; lenders >> name;) Lend(m_All.Beside(m_File, name));
        Lend(m_All.m_KitFolder / "kit.svg");

        Drawing drawing;
        ReadSize(drawing);
        for (xml_node child = m_Root.first_child(), next; child; child = next) { // parts of its own are in the sheet
            next = child.next_sibling();
            // The sheet reads the file for itself, so the parts can leave this tree, where their
            // braces would otherwise end up in the drawing.
            if (std::string_view(child.attribute("id").value()) == "parts") Lend(m_File), m_Root.remove_child(child);
        }
        BuildParts(m_Root);
        BringDefinitions();
        PlaceImages(drawing);

        Set(m_Root, "xmlns", "http://www.w3.org/2000/svg");
        Set(m_Root, "xmlns:xlink", "http://www.w3.org/1999/xlink");
        std::ostringstream out;
        m_Doc.save(out, "", pugi::format_raw | pugi::format_no_declaration);
        drawing.svg = out.str();
        return drawing;
    }

private:
    // Climbs to the nearest element that stands in the source text, as nodes made or copied here
    // have no offset. For a line of a list the root doesn't count, so a wrong size, for example,
    // is reported at that line instead of the sheet's first.
    SourceError Fault(xml_node node, std::string_view what) const {
        for (; node.type() == pugi::node_element; node = node.parent())
            if (ptrdiff_t at = node.offset_debug(); at >= 0 && !(m_Line && node == m_Root))
                return SourceError(m_File, LineAt(m_Text, size_t(at)), what);
        return m_Line ? SourceError(m_Asker, m_Line, what) : SourceError(m_File, 1, what);
    }

    // Takes the size from width and height or else from the view box, and makes a view box from
    // the size if there is none. The drawing keeps the size without bleed, while the SVG itself is
    // widened by it.
    void ReadSize(Drawing& drawing) {
        std::vector<double> box = Numbers(m_Root.attribute("viewBox").value());
        drawing.width = m_Root.attribute("width").as_double(box.size() == 4 ? box[2] : 0);
        drawing.height = m_Root.attribute("height").as_double(box.size() == 4 ? box[3] : 0);
        if (drawing.width <= 0 || drawing.height <= 0) throw Fault(m_Root, "needs a width and a height");
        if (box.size() != 4) box = {0, 0, drawing.width, drawing.height};

        ReadSides("data-slices", drawing.slices);
        if (drawing.slices[0] + drawing.slices[2] >= drawing.width || drawing.slices[1] + drawing.slices[3] >= drawing.height)
            throw Fault(m_Root, "data-slices must leave something between them");
        ReadSides("data-bleed", drawing.bleed);
        // Bleed is given in pixels, so it is converted to units of the view box. A picture of 100
        // by 100 with the view box "0 0 50 50" and a bleed of 2 0 2 10 has half a unit per pixel:
        // it gets "-1 0 52 55" and a size of 104 by 110.
        double x = box[2] / drawing.width, y = box[3] / drawing.height;
        Set(m_Root, "viewBox",
            fmt::format("{} {} {} {}", box[0] - drawing.bleed[0] * x, box[1] - drawing.bleed[1] * y, drawing.FullWidth() * x,
                        drawing.FullHeight() * y));
        Set(m_Root, "width", fmt::format("{}", drawing.FullWidth()));
        Set(m_Root, "height", fmt::format("{}", drawing.FullHeight()));
    }

    // A missing attribute leaves the sides at zero. The count must be checked before the copy,
    // which would otherwise run past the four sides.
    void ReadSides(const char* name, std::array<float, 4>& sides) {
        if (!m_Root.attribute(name)) return;
        std::vector<double> n = Numbers(m_Root.attribute(name).value());
        if (n.size() != 4) throw Fault(m_Root, fmt::format("{} holds left, top, right and bottom", name));
        std::ranges::copy(n, sides.begin());
    }

    void BuildParts(xml_node node) {
        for (xml_node child = node.first_child(), next; child; child = next) {
            next = child.next_sibling();
            // The walk goes on inside the group that took the use's place, so parts used within
            // parts are built too.
            if (std::string_view(HrefOf(child).value()).starts_with("part:")) child = BuildPart(child);
            BuildParts(child);
        }
    }

    // Puts a filled-in copy of the part where the use stood and returns the group around it.
    xml_node BuildPart(xml_node use) {
        // A Duktape heap can't serve two threads at once, so each thread has its own.
        thread_local Script script;
        Reference reference(std::string_view(HrefOf(use).value()).substr(5));
        xml_node part;
        for (const Sheet* sheet : m_Sheets)
            if (auto found = sheet->parts.find(reference.name); !part && found != sheet->parts.end()) part = found->second;
        if (!part) throw Fault(use, fmt::format("no part \"{}\"", reference.name));

        // Two groups, because the use may have a transform of its own: the outer one takes over
        // its attributes, and the inner one holds the shift by x and y, which applies inside that
        // transform.
        xml_node group = use.parent().insert_child_before("g", use), place = group.append_child("g");
        for (xml_attribute a : use.attributes()) {
            std::string name = a.name();
            // The measure of the use overrides a w or h in the reference. With a width of 164,
            // "{w+4}" in the part becomes "168".
            if (name == "width") reference.options["w"] = a.value();
            else if (name == "height") reference.options["h"] = a.value();
            else if (name != "x" && name != "y" && !name.ends_with("href")) group.append_copy(a);
        }
        Set(place, "transform", fmt::format("translate({} {})", use.attribute("x").as_double(), use.attribute("y").as_double()));
        // An error from the script knows neither file nor line, so it is reported at the use that
        // asked for the part. A SourceError already has its place and passes unchanged.
        try {
            script.SetValues(part.attribute("data-set").value(), reference.options);
            for (xml_node child : part.children())
                ForEachNode(place.append_copy(child), [&](xml_node n) {
                    for (xml_attribute a : n.attributes())
                        if (std::string_view(a.value()).find('{') != std::string_view::npos) a.set_value(script.Fill(a.value()).c_str());
                });
        } catch (const SourceError&) { throw; } catch (const std::runtime_error& error) {
            throw Fault(use, error.what());
        }
        // Removed last, since the reference, the attributes and the place of an error are all read
        // from it.
        use.parent().remove_child(use);
        return group;
    }

    // Copies what the source names and doesn't hold itself, and what that names in turn.
    void BringDefinitions() {
        // Ids already in the tree. Those of each copy are added at once, so a definition is
        // brought in only once, and two that name each other come to an end.
        std::set<std::string> known;
        auto learn = [&](xml_node n) {
            if (xml_attribute id = n.attribute("id")) known.insert(id.value());
        };
        ForEachNode(m_Root, learn);
        xml_node defs = m_Root.prepend_child("defs");
        // What is still to be searched for references: first the source, then each copy brought
        // in.
        std::vector<xml_node> open{m_Root};
        auto need = [&](xml_node user, const std::string& id) {
            if (known.contains(id)) return;
            for (const Sheet* sheet : m_Sheets)
                if (auto found = sheet->definitions.find(id); found != sheet->definitions.end()) {
                    xml_node copy = defs.append_copy(found->second);
                    ForEachNode(copy, learn);
                    // A definition may use parts as well. They are built before the copy is
                    // searched, so that their references are found too.
                    BuildParts(copy);
                    open.push_back(copy);
                    return;
                }
            throw Fault(user, fmt::format("nothing is called \"#{}\"", id));
        };
        while (!open.empty()) {
            xml_node next = open.back();
            open.pop_back();
            ForEachNode(next, [&](xml_node n) {
                if (next == m_Root && n.parent() == defs) return;
                if (std::string_view(n.name()) == "text") throw Fault(n, "no words in pictures: they would stay in one language");
                for (xml_attribute a : n.attributes()) {
                    std::string value = a.value();
                    if (std::string_view(a.name()).ends_with("href") && value.starts_with('#')) need(n, value.substr(1));
                    // One value can hold several, as in "fill:url(#a);stroke:url(#b)". Five
                    // characters are skipped to reach the name: "url(#gold)" gives "gold".
                    for (size_t at = 0; (at = value.find("url(#", at)) != value.npos; at += 5)
                        need(n, value.substr(at + 5, value.find(')', at) - at - 5));
                }
            });
        }
    }

    // Icons and other sources are drawn apart, at the size at which they are seen.
    void PlaceImages(Drawing& drawing) {
        std::map<std::string, xml_node> byId;
        ForEachNode(m_Root, [&](xml_node n) {
            if (xml_attribute id = n.attribute("id")) byId.emplace(id.value(), n);
        });
        std::vector<std::pair<xml_node, double>> seen; // with their sides in pixels, the largest where one is used twice
        int depth = 0;
        // Walks the tree as it is drawn and carries the scale along. References are followed to
        // their targets, so something used at two sizes is looked at twice and the larger side is
        // kept. Nested defs are passed over, as they show only where something refers to them.
        auto look = [&](auto& self, xml_node node, double scale) -> void {
            scale *= ScaleOf(node.attribute("transform").value());
            std::string href = HrefOf(node).value();
            if (href.starts_with("emoji:") || href.starts_with("picture:")) {
                double side = scale * std::max(node.attribute("width").as_double(32), node.attribute("height").as_double(32));
                auto known = std::ranges::find(seen, node, &std::pair<xml_node, double>::first);
                if (known == seen.end()) seen.emplace_back(node, side);
                else known->second = std::max(known->second, side);
            } else if (href.starts_with('#')) {
                // Without this limit a symbol that uses itself would be followed without end.
                if (++depth > 50) throw Fault(node, fmt::format("\"{}\" holds itself", href));
                xml_node target = byId.at(href.substr(1));
                std::vector<double> box = Numbers(target.attribute("viewBox").value());
                double width = node.attribute("width").as_double(), height = node.attribute("height").as_double();
                // A target with a view box is fitted into the width and height of its use: 64 wide
                // over a view box of "0 0 32 32" doubles the scale.
                bool fitted = box.size() == 4 && (width > 0 || height > 0);
                self(self, target, !fitted ? scale : scale * std::max(width / box[2], height / box[3]));
                --depth;
            }
            for (xml_node child : node.children())
                if (std::string_view(child.name()) != "defs") self(self, child, scale);
        };
        std::vector<double> box = Numbers(m_Root.attribute("viewBox").value());
        // Bleed is already in the view box, so the full width over the box's width gives pixels
        // per unit.
        look(look, m_Root, drawing.FullWidth() / box[2] * PixelsPerUnit * Oversampling);

        for (auto [node, side] : seen) {
            auto inner = std::make_shared<Drawing>();
            std::string href = HrefOf(node).value();
            if (href.starts_with("emoji:")) {
                try {
                    inner->svg = m_All.m_Icons.Find(Reference(std::string_view(href).substr(6)));
                } catch (const std::runtime_error& error) { throw Fault(node, error.what()); }
                inner->width = inner->height = 32;
            } else {
                fs::path source = m_All.Beside(m_File, href.substr(8));
                if (!fs::exists(source)) throw Fault(node, fmt::format("no source \"{}\"", href.substr(8)));
                *inner = m_All.FromSource(source);
            }
            // The steps alternate between a half and a third more: 64, 96, 128, 192, 256. A side
            // of 100 is thus drawn at 128.
            int pixels = 64; // few different sizes, so that pictures share what was drawn
            while (pixels < side) pixels = pixels % 3 ? pixels * 3 / 2 : pixels * 4 / 3;
            double longer = std::max(inner->width, inner->height);
            // The longer side gets all the pixels and the other its share: 64 by 32 at 128 becomes
            // 128 by 64. Rounding up keeps a thin picture from having no pixels at all.
            Drawing::Inner image{"", inner, int(std::ceil(pixels * inner->width / longer)),
                                 int(std::ceil(pixels * inner->height / longer))};
            // The same picture at the same step gets the same name. The text of a nested drawing
            // holds the names of its own images, so a change deep inside changes the names further
            // out as well.
            image.file = fmt::format("{}-{}.png", Hash(PictureRecipe + inner->svg), pixels);
            node.set_name("image");
            for (const char* size : {"width", "height"})
                if (!node.attribute(size)) Set(node, size, "32");
            // Whichever spelling the reference had is removed, so that only xlink:href remains.
            node.remove_attribute(HrefOf(node));
            Set(node, "xlink:href", image.file);
            drawing.images.push_back(std::move(image));
        }
    }

    const Drawings& m_All;
    fs::path m_File;
    std::string m_Text;
    fs::path m_Asker;
    int m_Line;
    xml_document m_Doc;
    xml_node m_Root;
    std::vector<const Sheet*> m_Sheets; // the first that has a name wins
};

// If neither file exists, the path in the kit is returned, so callers with an error message of
// their own test it again.
fs::path Drawings::Beside(const fs::path& file, const std::string& name) const {
    fs::path beside = file.parent_path() / name;
    return fs::exists(beside) ? beside : m_KitFolder / name;
}

Drawing Drawings::FromSource(const fs::path& file) const { return Composer(*this, file, ReadFile(file)).Finish(); }

Drawing Drawings::FromLine(const fs::path& file, int line, const std::vector<std::string>& words) const {
    double width = 0, height = 0, pad = 0;
    std::string slices, bleed;
    std::vector<std::string> looks;
    // After the source the order is free, except among filters. A word that begins with a digit is
    // the size, where "96" means 96 by 96; a word with no known prefix names a filter.
    for (size_t i = 2; i < words.size(); ++i) {
        const std::string& word = words[i];
        if (word.starts_with("slices=")) slices = word.substr(7);
        else if (word.starts_with("bleed=")) bleed = word.substr(6);
        else if (word.starts_with("pad=")) pad = std::atof(word.c_str() + 4);
        else if (!std::isdigit(static_cast<unsigned char>(word[0]))) looks.push_back(word);
        else if (std::sscanf(word.c_str(), "%lfx%lf", &width, &height) < 2) height = width;
    }
    const std::string& source = words.at(1);
    // "sheet.svg#griddle?level=2" is split into the file "sheet.svg" and the reference
    // "griddle?level=2".
    size_t mark = source.find(".svg#");
    bool lifted = mark != source.npos;
    if (!lifted && (width <= 0 || height <= 0)) throw SourceError(file, line, "needs a size such as 96 or 220x84");

    fs::path from = lifted ? Beside(file, source.substr(0, mark + 4)) : file;
    if (!fs::exists(from)) throw SourceError(file, line, fmt::format("no sheet \"{}\"", source.substr(0, mark + 4)));
    Composer composer(*this, from, lifted ? Load(from).text : "<svg/>", file, line);
    xml_node root = composer.Root();
    if (lifted) {
        composer.Lift(source.substr(mark + 5));
        // Lift has removed the sheet's own defs from this tree, so the file is lent for what the
        // element refers to, or for the part that it is.
        composer.Lend(from);
    } else {
        xml_node use = root.append_child("use");
        Set(use, "href", source.starts_with('#') || source.starts_with("part:") ? source : "emoji:" + source);
        for (const char* name : {"x", "y"}) Set(use, name, fmt::format("{}", pad));
        // A size of 96 with pad=8 puts the picture at 8, 8 and leaves it 80 by 80.
        Set(use, "width", fmt::format("{}", width - 2 * pad));
        Set(use, "height", fmt::format("{}", height - 2 * pad));
    }
    // The view box of a lifted element stays as it is, so another size scales it. This must
    // precede Finish, which reads the attributes.
    if (width > 0) Set(root, "width", fmt::format("{}", width)), Set(root, "height", fmt::format("{}", height));
    if (!slices.empty()) Set(root, "data-slices", slices);
    if (!bleed.empty()) Set(root, "data-bleed", bleed);
    // Each filter wraps what is there so far, so the first word is applied first and the last one
    // to the result of all before it.
    for (const std::string& look : looks) {
        xml_node inner = root.last_child(), group = root.append_child("g");
        Set(group, "filter", fmt::format("url(#{})", look));
        group.append_move(inner);
    }
    return composer.Finish();
}
