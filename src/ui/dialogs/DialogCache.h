#pragma once
#include "ui/dialogs/YmUIDialog.h"

#include <map>

class Template;

// Dialogs that wait for their next show: closed ones that aren't destroyed, and ones made in advance.
class DialogCache {
public:
    static void AddCachedDialog(YmUIDialog& dialog);
    static Ref<YmUIDialog> GetCachedDialog(const DialogClass& type); // takes the latest out; none

    // Makes one in advance, unless its class has been here before. One that is destroyed on closing isn't kept either.
    static void CachedDialog(const DialogClass& type, Node& node);
    static Task<> LoadDialogBackground(const DialogClass& type, std::string asset);

    static Node& InstantiateAsleep(Template& prefab, Node* parent); // nothing in it stirs before OnShow

private:
    using Kept = std::map<std::string_view, std::vector<Ref<YmUIDialog>>>; // by key
    static Kept& All();
};
