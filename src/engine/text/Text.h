#pragma once
#include "engine/core/Enum.h"
#include "engine/layout/Graphic.h"
#include "engine/layout/Layout.h"
#include "engine/text/Font.h"

#define TEXT_WRAPS(X) X(Off, 0) X(On, 1) X(Late, 2) // late: only when it doesn't fit on one line, however small
NAMED_ENUM(TextWrap, TEXT_WRAPS)

// Words on a canvas. <color=red>, <color=#rrggbbaa> and <b> change parts of them; a broken tag shows as text.
class Text final : public Graphic, public Layout {
    COMPONENT(Text)
public:
    std::string m_Text;
    Ref<Font> m_Font;
    TextStyle m_Style;    // its colour is the graphic's
    int m_Align = 4;      // nine places by number: 0 upper left, 4 the middle, 8 lower right
    bool m_Markup = true; // false for what players write: tags show as they stand
    TextWrap m_Wrap = TextWrap::Off;
    float m_Shrink = 1;                           // the smallest factor by which it gets smaller to fit; 1: never
    bool m_FitWidth = false, m_FitHeight = false; // the rectangle takes the size of the words
    float m_MostWidth = 0;                        // up to which it grows before it wraps; 0: no end

    Text();
    ~Text() override;
    void SetText(std::string_view text);
    void SetFont(Font* font);
    glm::vec2 WordsSize() const; // of what it shows now
    std::vector<std::string> ShownLines() const;
    bool Fits() const;                   // all words stand inside its rectangle
    Box LetterBox(int letter) const;     // where a letter of the first line stands, in the node's space; its caret is on the left
    int LetterAt(glm::vec2 point) const; // before which letter a caret goes that is set there

    void Describe(Fields& f) override;
    void Draw(Painter& painter) override;
    bool Seen(const Box& view) const override;
    void LayOut() override;
    void OnAdded() override { Mark(); }
    void OnEnable() override { Mark(); }
    void OnRectChanged() override { Mark(); }

private:
    struct Lines;
    mutable std::unique_ptr<Lines> m_Lines; // as they were last broken

    void Mark();
    const Lines& Arranged() const;
    void Build(Mesh&) override {}
};
