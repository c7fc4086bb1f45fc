/*
 * Splits an icon set into one SVG file for each icon and alias, in a cache folder named after the
 * set's version, and hands them out as text. A Reference carries the icon's name and its options;
 * Find reads the file and, when there are options, parses it, removes layers and may change the
 * face. ChangeFace recognises brows and mouth by place, size and colour, which BoundsOf and
 * MouthTone work out from the paths. Its limits are in the icon's own units, with x = 16 as the
 * middle of the face.
 */
#include "Icons.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <optional>
#include <pugixml.hpp>
#include <sstream>

using nlohmann::json;
using pugi::xml_node;

// A percent sign with fewer than two characters behind it stays as it is. Two that don't form a
// number, as in "%zz", make std::stoi throw.
static std::string Decode(std::string_view text) { // %23 → #
    std::string out;
    for (size_t i = 0; i < text.size(); ++i) {
        bool coded = text[i] == '%' && i + 2 < text.size();
        out += coded ? char(std::stoi(std::string(text.substr(i + 1, 2)), nullptr, 16)) : text[i];
        if (coded) i += 2;
    }
    return out;
}

// Without a question mark the whole text is the name. An option without an equals sign is passed
// over, and of a repeated one the last value stays.
Reference::Reference(std::string_view text) {
    size_t mark = text.find('?');
    name = text.substr(0, mark);
    std::istringstream rest(mark == text.npos ? "" : std::string(text.substr(mark + 1)));
    for (std::string option; std::getline(rest, option, '&');)
        if (size_t equals = option.find('='); equals != option.npos) options[option.substr(0, equals)] = Decode(option.substr(equals + 1));
}

Icons::Icons(const fs::path& package, const fs::path& cache) {
    std::string version = json::parse(ReadFile(package / "package.json")).at("version");
    m_Folder = cache / ("icons-" + version);
    // The mark is written after the icons, so a split that broke off is done again from the start.
    if (fs::exists(m_Folder / ".whole")) return;

    json set = json::parse(ReadFile(package / "icons.json"));
    auto write = [&](const std::string& name, const json& icon, bool mirrored) {
        // The icon's own size goes first, then that of the set, then 32.
        int width = icon.value("width", set.value("width", 32)), height = icon.value("height", set.value("height", 32));
        std::string body = icon.at("body");
        // The scaling turns x into -x and the shift brings it back into view: at width 32, x = 4
        // lands on 28.
        if (mirrored) body = fmt::format(R"svg(<g transform="translate({} 0) scale(-1 1)">{}</g>)svg", width, body);
        WriteFile(m_Folder / name, fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" )"
                                               R"(viewBox="0 0 {0} {1}" width="{0}" height="{1}">{2}</svg>)",
                                               width, height, body));
    };
    for (auto& [name, icon] : set.at("icons").items()) write(name, icon, false);
    // A parent has to be an icon itself; an alias of an alias makes at() throw.
    for (auto& [name, alias] : set.value("aliases", json::object()).items())
        write(name, set.at("icons").at(alias.at("parent").get<std::string>()), alias.value("hFlip", false));
    WriteFile(m_Folder / ".whole", "");
}

// ---------------------------------------------------------------- faces

struct Box {
    double x, y, width, height;
}; // x, y: its middle

// Rough bounds of a layer's first path: end points and control points.
static std::optional<Box> BoundsOf(xml_node layer) {
    // The layer itself may be the path or a group around it; a layer without a path has no bounds.
    xml_node path = layer.attribute("d") ? layer : layer.find_node([](xml_node n) { return bool(n.attribute("d")); });
    if (!path) return {};
    const char* at = path.attribute("d").value();
    // The limits start inside out, so that the first point covered sets all four.
    double x = 0, y = 0, startX = 0, startY = 0, left = 1e9, top = 1e9, right = -1e9, bottom = -1e9;
    auto cover = [&](double px, double py) {
        left = std::min(left, px), right = std::max(right, px), top = std::min(top, py), bottom = std::max(bottom, py);
    };
    auto skip = [&] {
        while (*at && (std::isspace(*at) || *at == ',')) ++at;
    };
    // How many numbers one round of each command takes; z takes none and is handled before the
    // lookup.
    static const std::map<char, int> sizes{{'m', 2}, {'l', 2}, {'h', 1}, {'v', 1}, {'c', 6}, {'s', 4}, {'q', 4}, {'t', 2}, {'a', 7}};
    for (char command = 0; skip(), *at;) {
        // Without a new letter the last command goes on with the next numbers, as SVG allows.
        if (std::isalpha(*at)) command = *at++;
        char kind = char(std::tolower(command));
        if (kind == 'z') {
            // Closing returns to the start of the subpath, from where a relative command goes on.
            x = startX, y = startY;
            continue;
        }
        if (!sizes.contains(kind)) break;
        // Small letters are relative. All points of one curve count from the point where it began,
        // so the base stays fixed for the round.
        double n[7] = {}, baseX = command == kind ? x : 0, baseY = command == kind ? y : 0;
        int size = sizes.at(kind);
        for (int i = 0; i < size; ++i) {
            skip();
            // In "a2 2 0 013 4" the flags are 0 and 1 and x is 3; strtod would take "013" for one
            // number.
            if (kind == 'a' && (i == 3 || i == 4)) {
                n[i] = *at++ - '0';
                continue;
            } // flags may be written without gaps
            char* end;
            n[i] = std::strtod(at, &end);
            if (end == at) return {};
            at = end;
        }
        if (kind == 'h') x = baseX + n[0];
        else if (kind == 'v') y = baseY + n[0];
        else {
            // An arc's first numbers are radii, angle and flags, not points, so just its end
            // counts and its bulge may reach out of the box.
            if (kind != 'a')
                for (int i = 0; i + 1 < size; i += 2) cover(baseX + n[i], baseY + n[i + 1]);
            x = baseX + n[size - 2], y = baseY + n[size - 1];
        }
        // More pairs after a move are lines: "m1 1 2 0" moves to 1 1, then draws to 3 1.
        if (kind == 'm') startX = x, startY = y, command = command == 'm' ? 'l' : 'L';
        cover(x, y);
    }
    return Box{(left + right) / 2, (top + bottom) / 2, right - left, bottom - top};
}

// The dark tone of a mouth, which no other layer of a face has; empty for those.
static std::string MouthTone(xml_node layer) {
    // Takes colours written as # and six digits, in capitals or not: "#8a0b30" counts as red,
    // "#2b0210" as dark. Other fills give an empty text.
    auto tone = [](xml_node n) {
        std::string fill = n.attribute("fill").value();
        std::ranges::transform(fill, fill.begin(), [](unsigned char c) { return std::toupper(c); });
        bool red = fill.size() == 7 && fill[1] == '8' && fill[3] == '0';
        bool dark = fill.size() == 7 && fill[1] == '2' && fill[3] == '0' && (fill[4] == '1' || fill[4] == '2') && fill[5] == '1';
        return red || dark ? fill : "";
    };
    std::string own = tone(layer);
    // The layer's own fill goes before those inside it. When nothing matches, the empty node has
    // no fill and the result is empty.
    return !own.empty() ? own : tone(layer.find_node([&](xml_node n) { return !tone(n).empty(); }));
}

// Moves the brows and replaces the mouth.
static void ChangeFace(xml_node head, const std::vector<xml_node>& layers, const std::string& mood) {
    // Degrees for the brow left of the middle (the other turns the opposite way), a shift down,
    // where negative lifts, and a mouth drawn around 0 0.
    struct Face {
        double turn, lift;
        std::string_view mouth;
    };
    static const std::map<std::string, Face> faces{
        {"happy",
         {0, -0.7,
          R"svg(<path d="M-4-1.1Q0-.2 4-1.1Q4.3 3.5 0 3.6Q-4.3 3.5-4-1.1Z" fill="#7A0B43"/><path d="M-3.7-.95Q0-.15 3.7-.95L3.55.35Q0 1.1-3.55.35Z" fill="#fff"/><path d="M-2.3 2.7Q0 .9 2.3 2.7Q1.3 3.6 0 3.6T-2.3 2.7Z" fill="#FF6B81"/>)svg"}},
        {"smile",
         {0, -0.4, R"svg(<path d="M-3.4-.5Q0 2.5 3.4-.5" fill="none" stroke="$lip" stroke-width="1.2" stroke-linecap="round"/>)svg"}},
        {"wait",
         {-9, -0.5, R"svg(<path d="M-2.4.9Q-.6.1 2.4.5" fill="none" stroke="$lip" stroke-width="1.15" stroke-linecap="round"/>)svg"}},
        {"angry",
         {21, 1.1,
          R"svg(<radialGradient id="hot"><stop stop-color="#FF1E1E" stop-opacity=".75"/><stop offset="1" stop-color="#FF1E1E" stop-opacity="0"/></radialGradient><ellipse cx="-5.4" cy="-2.2" rx="3.2" ry="2.7" fill="url(#hot)"/><ellipse cx="5.4" cy="-2.2" rx="3.2" ry="2.7" fill="url(#hot)"/><path d="M-3.5 2.6Q-3.4-.7 0-.7T3.5 2.6Q0 1.5-3.5 2.6Z" fill="#7A0B43"/><path d="M-2.6.45Q-1.6-.5 0-.5T2.6.45Q0-.1-2.6.45Z" fill="#fff"/>)svg"}},
    };
    auto face = faces.find(mood);
    if (face == faces.end()) throw std::runtime_error(fmt::format("no mood \"{}\": happy, smile, wait or angry", mood));

    xml_node mouth;
    // The first layer that fits is taken: its middle lies below y = 19 and it has a mouth's tone.
    for (xml_node layer : layers)
        if (auto box = BoundsOf(layer); !mouth && box && box->y > 19 && !MouthTone(layer).empty()) mouth = layer;
    if (!mouth) throw std::runtime_error("this icon has no face to change");

    for (xml_node layer : layers) {
        auto box = BoundsOf(layer);
        // A brow is small and flat and its middle lies between y = 11 and 15.7; the next check
        // wants it 2.5 to 8 to either side of the middle.
        if (!box || box->y > 15.7 || box->y < 11 || box->width > 7.5 || box->width < 2 || box->height > 4) continue;
        double off = std::abs(box->x - 16), side = box->x < 16 ? 1 : -1;
        if (off < 2.5 || off > 8) continue;
        xml_node brow = head.insert_child_before("g", layer);
        // The pivot is x = 11 for the left brow and 21 for the right. Turning by 21 and -21 lowers
        // both inner ends; the negative turn of "wait" raises them.
        std::string move = fmt::format("translate(0 {}) rotate({} {} 13.6)", face->second.lift, side * face->second.turn, 16 - side * 5);
        brow.append_attribute("transform") = move.c_str();
        // The group went in right before the layer, so the brow keeps its place in the drawing
        // order.
        brow.append_move(layer);
    }
    std::string drawn(face->second.mouth), lip = "$lip";
    if (size_t at = drawn.find(lip); at != drawn.npos) // lighter on the darkest skin
        drawn.replace(at, lip.size(), MouthTone(mouth).starts_with("#2") ? "#B84A70" : "#7A0B43");
    xml_node place = head.append_child("g");
    // The mouth was chosen for having bounds, so there is a box here. Its middle becomes the new
    // mouth's origin.
    Box at = *BoundsOf(mouth);
    place.append_attribute("transform") = fmt::format("translate({} {})", at.x, at.y).c_str();
    // A mouth is several elements side by side without a root, hence a fragment.
    place.append_buffer(drawn.data(), drawn.size(), pugi::parse_fragment);
    // Comes last, because the old mouth's tone and place are still read above.
    head.remove_child(mouth);
}

// ---------------------------------------------------------------- layers

static std::vector<bool> Ranges(const std::string& text, size_t count) { // "14-16,20"
    // Layers count from 0: "14-16,20" marks 14, 15, 16 and 20. An empty text marks none.
    std::vector<bool> in(count);
    std::istringstream list(text);
    for (std::string range; std::getline(list, range, ',');) {
        size_t from = 0, to = 0;
        if (int got = std::sscanf(range.c_str(), "%zu-%zu", &from, &to); got < 1)
            throw std::runtime_error("layers are written as 14-16,20");
        else if (got == 1) to = from;
        // Checked before the loop, which writes up to this index. A range written backwards, such
        // as 16-14, marks nothing.
        if (to >= count) throw std::runtime_error(fmt::format("the icon has only {} layers", count));
        for (; from <= to; ++from) in[from] = true;
    }
    return in;
}

std::string Icons::Find(const Reference& reference) const {
    fs::path file = m_Folder / reference.name;
    // Refusing dots and slashes keeps the name within the folder and the ".whole" mark from
    // passing as an icon.
    if (reference.name.empty() || reference.name.find_first_of("./") != std::string::npos || !fs::exists(file))
        throw std::runtime_error(fmt::format("no icon \"{}\"", reference.name));
    std::string text = ReadFile(file);
    if (reference.options.empty()) return text;

    pugi::xml_document doc;
    doc.load_buffer(text.data(), text.size());
    // The layers are the children of the first group; for a mirrored alias that is the group the
    // constructor put around it. Definitions aren't counted and stay, since layers may refer to
    // them.
    xml_node outer = doc.first_child().child("g");
    std::vector<xml_node> layers;
    for (xml_node layer : outer.children())
        if (std::string_view(layer.name()) != "defs") layers.push_back(layer);

    std::vector<bool> keep(layers.size(), true);
    // The map goes through its keys in order, so "keep" comes after "drop" and replaces its result
    // when both are given.
    for (auto& [option, value] : reference.options) {
        if (option == "keep") keep = Ranges(value, layers.size());
        else if (option == "drop") {
            keep = Ranges(value, layers.size());
            keep.flip();
        } else if (option != "mood") throw std::runtime_error(fmt::format("icons have no option \"{}\"", option));
    }
    std::vector<xml_node> kept;
    for (size_t i = 0; i < layers.size(); ++i) {
        if (keep[i]) kept.push_back(layers[i]);
        else outer.remove_child(layers[i]);
    }
    // The face is sought among the kept layers, so dropping the mouth and asking for a mood
    // throws.
    if (auto mood = reference.options.find("mood"); mood != reference.options.end()) ChangeFace(outer, kept, mood->second);

    std::ostringstream out;
    doc.save(out, "", pugi::format_raw | pugi::format_no_declaration);
    return out.str();
}
