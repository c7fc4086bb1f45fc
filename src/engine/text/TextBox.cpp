/*
 * Keeps the written line as code points with a caret index into them, and brings label, hint and
 * caret up to date through Show. Edit and End only change what the event system has selected;
 * OnSelect and OnDeselect follow from that, switch the editing state and tell Input whether text
 * is wanted. While the box is selected, OnUpdateSelected takes typed letters before the editing
 * keys.
 */
#include "engine/text/TextBox.h"

#include "engine/core/Utf8.h"
#include "engine/frame/Time.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/text/Text.h"

#include <algorithm>
#include <cmath>

void TextBox::Describe(Fields& f) {
    f("label", &m_Label);
    f("hint", &m_Hint);
    f("caret", &m_Caret);
    f("limit", &m_Limit);
    f("touch", &m_Touch);
}

std::string TextBox::GetText() const { return WriteUtf8(m_Letters); }

// Goes through Insert, so the limit and the ban on control characters hold here too. The caret
// ends up behind the last letter, and m_OnChanged isn't called.
void TextBox::SetText(std::string_view text) {
    m_Letters.clear();
    m_At = 0;
    Insert(ReadUtf8(text));
    Show();
}

void TextBox::Edit() {
    if (m_Touch) EventSystem::Get().Select(GetNode());
}

void TextBox::End() {
    if (m_Editing) EventSystem::Get().Select(nullptr);
}

void TextBox::OnPointerClick(PointerEvent& event) {
    const int touched = m_Label ? m_Label->LetterAt(m_Label->GetNode()->ToLocal(event.World())) : 0; // before the line slides
    Edit();
    // OnSelect has put the caret at the end, so the touched place is set only after Edit.
    if (m_Editing && m_Label) m_At = touched;
    Show();
}

void TextBox::OnSelect(Event&) {
    if (!m_Touch) return;
    m_Editing = true;
    m_At = int(m_Letters.size());
    Input::WantText(true);
    Show();
}

void TextBox::OnDeselect(Event&) {
    // A box that can't be edited may still be selected; this keeps it from reporting an end that
    // had no beginning.
    if (!m_Editing) return;
    m_Editing = false;
    Input::WantText(false);
    Show();
    m_OnEnded.Call(GetText());
}

void TextBox::OnBack(Event& event) {
    // Read before End clears the state; when nothing is being edited, the event stays free for
    // others.
    event.used = m_Editing;
    End();
}

bool TextBox::Insert(std::u32string_view letters) {
    int length = Utf16Length(m_Letters), before = int(m_Letters.size());
    for (char32_t letter : letters) {
        int more = letter >= 0x10000 ? 2 : 1;
        // The limit counts UTF-16 units, so a letter from 0x10000 up costs two. With limit 5 and
        // length 4 such a letter is skipped, but a plain one after it still fits.
        if (letter < ' ' || (m_Limit > 0 && length + more > m_Limit)) continue;
        m_Letters.insert(m_Letters.begin() + m_At++, letter);
        length += more;
    }
    return int(m_Letters.size()) != before;
}

void TextBox::OnUpdateSelected(Event& event) {
    if (!m_Editing) return;
    event.used = true; // arrows and Enter stay here
    int last = int(m_Letters.size()), at = m_At;
    bool changed = Insert(ReadUtf8(Input::Typed()));
    auto erase = [&](int letter) {
        // Backspace at the start asks for letter -1 and Delete at the end for one past the last;
        // both do nothing.
        if (letter < 0 || letter >= int(m_Letters.size())) return;
        m_Letters.erase(letter, 1);
        m_At = letter;
        changed = true;
    };
    if (Input::KeyDown(Key::Backspace)) erase(m_At - 1);
    if (Input::KeyDown(Key::Delete)) erase(m_At);
    if (Input::KeyDown(Key::Left)) m_At = std::max(0, m_At - 1);
    if (Input::KeyDown(Key::Right)) m_At = std::min(last, m_At + 1);
    if (Input::KeyDown(Key::Home)) m_At = 0;
    if (Input::KeyDown(Key::End)) m_At = last;
    if (changed || m_At != at) Show();
    // Comes before Enter is handled, so listeners hear of the last change before they hear of the
    // end.
    if (changed) m_OnChanged.Call(GetText());
    if (Input::KeyDown(Key::Enter)) End();
}

void TextBox::Update() {
    // Shown for the first 0.6 of each second since the last Show, so the caret is visible right
    // after a key.
    if (m_Caret) m_Caret->SetActive(m_Editing && std::fmod(Time::RealSeconds() - m_BlinkFrom, 1.0) < 0.6);
}

void TextBox::Show() {
    m_BlinkFrom = Time::RealSeconds();
    if (m_Hint) m_Hint->SetActive(m_Letters.empty() && !m_Editing);
    if (!m_Label) return;
    m_Label->m_Markup = false;
    m_Label->SetText(WriteUtf8(m_Letters));
    // Asked only after SetText, because the caret's place is measured on the new words.
    const Box next = m_Label->LetterBox(m_At);
    if (m_Caret) m_Caret->SetPosition(glm::vec2(next.min.x, next.Centre().y));

    // A line that is longer than the box slides, so that the caret stays in view.
    constexpr float CaretRoom = 4;
    Node& label = *m_Label->GetNode();
    // With the right edge at 100 and the caret at 130, slid is 34 and the label moves by 0 - 34.
    // If the caret then goes to 140, slid is 44 and it moves by 34 - 44 = -10. Without editing
    // slid is 0, which brings the label back.
    const float slid = m_Editing ? std::max(0.f, next.min.x + CaretRoom - label.Area().max.x) : 0;
    if (slid != m_Slid) label.SetPosition(glm::vec2(label.Position()) + glm::vec2(std::exchange(m_Slid, slid) - slid, 0));
}
