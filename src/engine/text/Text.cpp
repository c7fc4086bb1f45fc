#include "engine/text/Text.h"

#include "engine/core/Utf8.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>

namespace {

struct Look {
    std::optional<Colour> colour; // none: the text's own
    bool bold = false;
    bool operator==(const Look&) const = default;
};

// The letters without their tags, each with its look.
struct Marked {
    std::u32string text;
    std::vector<Look> looks;

    Marked(std::string_view marked, bool markup) {
        std::vector<Colour> colours;
        int bold = 0;
        for (std::size_t at = 0; at < marked.size();) {
            std::size_t tag = markup ? marked.find('<', at) : marked.npos;
            Add(marked.substr(at, tag - at), colours, bold);
            if (tag == marked.npos) break;
            std::size_t end = marked.find('>', tag);
            std::string_view name = end == marked.npos ? "" : marked.substr(tag + 1, end - tag - 1);
            std::string_view rest = marked.substr(tag + name.size());
            std::optional<Colour> colour;
            if (name.starts_with("color=") && rest.find("</color>") != rest.npos) colour = Colour::Parse(name.substr(6));
            if (colour) colours.push_back(*colour);
            else if (name == "/color" && !colours.empty()) colours.pop_back();
            else if (name == "b" && rest.find("</b>") != rest.npos) ++bold;
            else if (name == "/b" && bold) --bold;
            else {
                Add("<", colours, bold);
                end = tag;
            }
            at = end + 1;
        }
    }
    void Add(std::string_view part, const std::vector<Colour>& colours, int bold) {
        text += ReadUtf8(part);
        Look look{colours.empty() ? std::nullopt : std::optional(colours.back()), bold > 0};
        looks.resize(text.size(), look);
    }
};

bool IsSpace(char32_t letter) { return letter == ' ' || letter == '\t' || letter == U'\x3000'; }

// Chinese and Japanese letters and their signs: a line may end between any two of them. Korean writes words.
bool IsIdeograph(char32_t c) {
    constexpr char32_t ranges[][2] = {{0x2e80, 0x3130}, {0x3190, 0xa000}, {0xf900, 0xfb00}, {0xff00, 0xffa0}, {0x20000, 0x40000}};
    return std::ranges::any_of(ranges, [c](auto& range) { return c >= range[0] && c < range[1]; });
}

bool IsHiragana(char32_t c) { return c >= 0x3041 && c < 0x30a0; }

// Before each letter, whether a line may end there. Japanese, known by its hiragana, keeps its words whole: one begins where
// hiragana ends, with the polite お or ご before it.
std::vector<bool> Chances(std::u32string_view text) {
    constexpr std::u32string_view neverFirst =
        U"。，、．・：；？！）」』】》〉〕｝’”…—～ーぁぃぅぇぉっゃゅょァィゥェォッャュョ々％,.!?:;)]}%»";
    constexpr std::u32string_view neverLast = U"（「『【《〈〔｛‘“([{$￥", endsPart = U"。、！？…", polite = U"おご";
    const bool japanese = std::ranges::any_of(text, IsHiragana);
    auto isOneOf = [](std::u32string_view list, char32_t letter) { return list.find(letter) != list.npos; };
    auto beginsWord = [&](std::size_t i) {
        if (isOneOf(polite, text[i])) return i + 1 < text.size() && IsIdeograph(text[i + 1]) && !IsHiragana(text[i + 1]);
        return IsHiragana(text[i - 1]) && !IsHiragana(text[i]) && !isOneOf(polite, text[i - 1]);
    };
    std::vector<bool> chances(text.size());
    for (std::size_t i = 1; i < text.size(); ++i) {
        const char32_t before = text[i - 1], after = text[i];
        if (IsSpace(after) || isOneOf(neverFirst, after)) continue; // spaces stay at the end of their line
        chances[i] = IsSpace(before) || ((IsIdeograph(before) || IsIdeograph(after)) && !isOneOf(neverLast, before) &&
                                         (!japanese || isOneOf(endsPart, before) || beginsWord(i)));
    }
    return chances;
}

} // namespace

struct Text::Lines {
    struct Key { // what they were made for
        std::string text;
        const Font* font = nullptr;
        float size = 0, shrink = 1, most = 0;
        int align = 4;
        TextWrap wrap = TextWrap::Off;
        Box area;
        bool fitWidth = false, fitHeight = false, markup = true;
        bool operator==(const Key&) const = default;
    } key;

    struct Line {
        std::size_t from = 0, to = 0;
        float width = 0;    // at full size
        glm::vec2 start{0}; // of the baseline, in the node's space
    };
    struct Run { // letters of one look on one line
        std::string text;
        glm::vec2 start{0};
        Look look;
    };
    std::u32string letters;
    std::vector<float> ends;   // of each letter, from the start of its paragraph, at full size
    std::vector<bool> chances; // to end a line before each letter
    std::vector<Line> lines;
    std::vector<Run> runs;
    bool fits = true;
    float factor = 1, lineHeight = 0, ascent = 0, capHeight = 0, widest = 0;

    float Left(std::size_t letter) const { return letter == 0 || letters[letter - 1] == '\n' ? 0 : ends[letter - 1]; }
    glm::vec2 Size() const { return glm::vec2(widest, lineHeight * lines.size()) * factor; }

    // False when a word had to be torn.
    bool Break(float room, bool wrap) {
        bool whole = true;
        lines.clear();
        widest = 0;
        auto add = [&](std::size_t from, std::size_t to) {
            std::size_t seen = to;
            while (seen > from && IsSpace(letters[seen - 1])) --seen;
            lines.push_back({from, to, seen > from ? ends[seen - 1] - Left(from) : 0});
            widest = std::max(widest, lines.back().width);
        };
        std::size_t from = 0, chance = 0; // where a line could end
        for (std::size_t i = 0; i < letters.size(); ++i) {
            if (letters[i] == '\n') {
                add(from, i);
                from = chance = i + 1;
                continue;
            }
            if (i > from && chances[i]) chance = i;
            if (!wrap || i == from || IsSpace(letters[i]) || ends[i] - Left(from) <= room) continue;
            if (chance <= from) chance = i, whole = false;
            add(from, chance);
            from = chance;
        }
        add(from, letters.size());
        return whole;
    }

    static constexpr float slack = 0.5f;

    // The largest size at which everything fits, on one line first if it wraps late.
    void Fit(glm::vec2 room) {
        constexpr float steps = 6;
        for (bool wrap : {false, true}) {
            if (key.wrap == (wrap ? TextWrap::Off : TextWrap::On)) continue;
            for (int step = 0; step <= (key.shrink < 1 ? steps : 0); ++step) {
                factor = 1 - (1 - key.shrink) * step / steps;
                bool whole = Break((room.x + slack) / factor, wrap);
                glm::vec2 size = Size();
                fits = whole && size.x <= room.x + slack && (size.y <= room.y + slack || lines.size() == 1);
                if (fits) return;
            }
        }
    }

    // Centred lines become about equally long, so that no word stands alone below the others.
    void Balance(float width) {
        const std::size_t count = lines.size();
        if (key.align % 3 != 1 || key.wrap == TextWrap::Off || count < 2) return;
        float narrow = 0, room = (width + slack) / factor;
        for (int step = 0; step < 7; ++step) {
            float middle = (narrow + room) / 2;
            bool enough = Break(middle, true) && lines.size() == count;
            (enough ? room : narrow) = middle;
        }
        Break(room, true);
    }

    void Place(const Marked& marked) {
        glm::vec2 part{(key.align % 3) * 0.5f, (key.align / 3) * 0.5f};
        float top = key.area.max.y - (key.area.Size().y - Size().y) * part.y;
        float first = top - ascent * factor;                                                                             // baseline
        if (part.y == 0.5f) first = key.area.Centre().y + (lineHeight * (lines.size() - 1) - capHeight) * 0.5f * factor; // by its capitals
        for (auto& line : lines) {
            line.start.x = key.area.min.x + (key.area.Size().x - line.width * factor) * part.x;
            line.start.y = first - lineHeight * (&line - lines.data()) * factor;
            for (std::size_t from = line.from, to; from < line.to; from = to) {
                for (to = from; to < line.to && marked.looks[to] == marked.looks[from];) ++to;
                glm::vec2 start = line.start + glm::vec2((Left(from) - Left(line.from)) * factor, 0);
                runs.push_back({WriteUtf8(std::u32string_view(letters).substr(from, to - from)), start, marked.looks[from]});
            }
        }
    }
};

Text::Text() { m_Touch = false; }
Text::~Text() = default;

void Text::Describe(Fields& f) {
    Graphic::Describe(f);
    f("text", &m_Text);
    f("font", &m_Font);
    f("size", &m_Style.size);
    f("outline", &m_Style.outline), f("outlineWidth", &m_Style.outlineWidth);
    f("shadow", &m_Style.shadow), f("shadowOffset", &m_Style.shadowOffset);
    f("align", &m_Align);
    f("wrap", &m_Wrap), f("markup", &m_Markup);
    f("shrink", &m_Shrink);
    f("fitWidth", &m_FitWidth), f("fitHeight", &m_FitHeight), f("mostWidth", &m_MostWidth);
}

void Text::SetText(std::string_view text) {
    if (m_Text == text) return;
    m_Text = text;
    Mark();
}

void Text::SetFont(Font* font) {
    m_Font = Ref<Font>(font);
    Mark();
}

void Text::Mark() {
    if (m_FitWidth || m_FitHeight) MarkLayout(*this);
}

const Text::Lines& Text::Arranged() const {
    Lines::Key key{m_Text, m_Font.Get(),      m_Style.size, m_Shrink,    m_MostWidth, m_Align,
                   m_Wrap, GetNode()->Area(), m_FitWidth,   m_FitHeight, m_Markup};
    if (m_Lines && m_Lines->key == key) return *m_Lines;

    m_Lines = std::make_unique<Lines>();
    Lines& lines = *m_Lines;
    lines.key = std::move(key);
    if (!m_Font) return lines;
    Marked marked(m_Text, m_Markup);
    lines.letters = marked.text;
    lines.chances = Chances(lines.letters);
    lines.lineHeight = m_Font->LineHeight(m_Style.size);
    lines.ascent = m_Font->Ascent(m_Style.size);
    lines.capHeight = m_Font->CapHeight(m_Style.size);
    for (std::size_t from = 0, to; from <= lines.letters.size(); from = to + 1) {
        to = std::min(lines.letters.find('\n', from), lines.letters.size());
        auto ends = m_Font->Ends(WriteUtf8(std::u32string_view(lines.letters).substr(from, to - from)), m_Style.size);
        ends.resize(to - from + 1, ends.empty() ? 0 : ends.back()); // and the end of the line
        lines.ends.insert(lines.ends.end(), ends.begin(), ends.end());
    }
    glm::vec2 room = GetNode()->Size();
    if (m_FitWidth) room.x = m_MostWidth > 0 ? m_MostWidth : 1e6f;
    if (m_FitHeight) room.y = 1e6f;
    lines.Fit(room);
    lines.Balance(room.x);
    lines.Place(marked);
    return lines;
}

void Text::LayOut() {
    if (!m_FitWidth && !m_FitHeight) return;
    glm::vec2 size = GetNode()->Size(), words = WordsSize();
    GetNode()->SetSize({m_FitWidth ? std::ceil(words.x) : size.x, m_FitHeight ? std::ceil(words.y) : size.y});
}

glm::vec2 Text::WordsSize() const { return Arranged().Size(); }

std::vector<std::string> Text::ShownLines() const {
    const Lines& lines = Arranged();
    std::vector<std::string> shown;
    for (auto& line : lines.lines) shown.push_back(WriteUtf8(std::u32string_view(lines.letters).substr(line.from, line.to - line.from)));
    return shown;
}

bool Text::Fits() const { return Arranged().fits; }

Box Text::LetterBox(int letter) const {
    const Lines& lines = Arranged();
    if (lines.lines.empty()) return {};
    auto& line = lines.lines.front();
    auto at = std::min(std::size_t(std::max(letter, 0)), line.to);
    float left = line.start.x + (lines.Left(at) - lines.Left(line.from)) * lines.factor;
    float right = at < line.to ? line.start.x + (lines.ends[at] - lines.Left(line.from)) * lines.factor : left;
    float top = line.start.y + lines.ascent * lines.factor;
    return {{left, top - lines.lineHeight * lines.factor}, {right, top}};
}

int Text::LetterAt(glm::vec2 point) const {
    const Lines& lines = Arranged();
    int letter = 0, last = lines.lines.empty() ? 0 : int(lines.lines.front().to);
    while (letter < last && LetterBox(letter).Centre().x < point.x) ++letter;
    return letter;
}

bool Text::Seen(const Box& view) const {
    if (m_Text.empty() || !m_Font || m_Colour.a <= 0) return false;
    Box area = GetNode()->WorldArea(); // words may stand out of their rectangle
    glm::vec2 over = (WordsSize() + m_Style.size) * glm::vec2(GetNode()->WorldScale());
    return Box{area.min - over, area.max + over}.Touches(view);
}

void Text::Draw(Painter& painter) {
    const Lines& lines = Arranged();
    TextStyle style = m_Style;
    style.size *= lines.factor;
    style.outlineWidth = (m_Style.outlineWidth > 0 ? m_Style.outlineWidth : m_Style.size * 0.1f) * lines.factor; // a tenth, unless told
    for (auto& run : lines.runs) {
        TextStyle own = style;
        own.colour = run.look.colour ? run.look.colour->WithAlpha(run.look.colour->a * m_Colour.a) : m_Colour;
        own.outline.a *= m_Colour.a, own.shadow.a *= m_Colour.a; // they fade with the letters
        // Hardly bolder, or Chinese letters close up.
        if (run.look.bold && style.outline.a <= 0) own.outline = own.colour, own.outlineWidth = style.size * 0.012f;
        m_Font->Draw(painter, GetNode()->World(), run.start, run.text, own.With(m_Material.Get()));
    }
}
