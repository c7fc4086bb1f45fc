#pragma once
#include "engine/input/Events.h"

class Text;

// A line that the player writes. A tap starts the editing; Enter, the back key or a tap elsewhere ends it.
class TextBox final : public Component,
                      public PointerClickHandler,
                      public SelectHandler,
                      public DeselectHandler,
                      public UpdateSelectedHandler,
                      public BackHandler {
    COMPONENT(TextBox)
public:
    Ref<::Text> m_Label; // shows what is written
    Ref<Node> m_Hint;    // seen while nothing is
    Ref<Node> m_Caret;   // below the label
    int m_Limit = 0;     // in 16-bit units, as names are counted; 0: none
    bool m_Touch = true; // false: it can't be edited
    Listeners<const std::string&> m_OnChanged, m_OnEnded;

    std::string GetText() const;
    void SetText(std::string_view text);
    bool Editing() const { return m_Editing; }
    void Edit();
    void End();

    void Describe(Fields& f) override;
    void Awake() override { Show(); }
    void OnDisable() override { End(); }
    void Update() override;
    void OnPointerClick(PointerEvent& event) override;
    void OnSelect(Event&) override;
    void OnDeselect(Event&) override;
    void OnUpdateSelected(Event& event) override;
    void OnBack(Event& event) override;

private:
    std::u32string m_Letters;
    int m_At = 0;     // the caret's place
    float m_Slid = 0; // how far the label stands to the left
    bool m_Editing = false;
    double m_BlinkFrom = 0;

    bool Insert(std::u32string_view letters);
    void Show();
};
