#pragma once
#include "engine/core/Format.h"

#include <set>

// A text that code names, at file scope beside its user, so that the content check finds them all:
//     const TextId Title{9100053}, Level{9301022};
//     label->SetText(Level(3)); // "Level {0}" in the player's language; Title alone passes as its number
class TextId {
public:
    explicit TextId(int id);
    operator int() const { return m_Id; }

    std::string operator()() const;
    template <class... Args>
    std::string operator()(const Args&... marks) const {
        std::string text = (*this)();
        return Format(text, marks...).value_or(text);
    }

    static const std::set<int>& All();

private:
    int m_Id;
};
