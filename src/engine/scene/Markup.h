#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// One element of a template's text, with the kit's parts put in and their parameters filled.
struct Markup {
    std::string name;
    std::vector<std::pair<std::string, std::string>> attributes;
    std::vector<Markup> children;
    std::string text; // between its tags, where it has no elements
    std::shared_ptr<const std::string> file;
    int line = 0;

    const std::string* Find(std::string_view attribute) const;
    void Set(std::string_view attribute, std::string value);
    std::string Where() const; // "content/kit/toast.xml:3"
    void Error(std::string_view text) const;

    // The whole of a template: its root is a "node". Clips that stand in it come behind each other in `clips`.
    // What is wrong is logged with its file and line, and left out. Throws when nothing can be read. From any thread.
    static Markup Read(std::string_view text, const std::string& key, std::vector<Markup>& clips);

    // Clips that lie in the kit, by name. None when there is no such clip.
    static const Markup* KitClip(std::string_view name);

    static bool IsNodeAttribute(std::string_view name);
};
