#pragma once
#include <optional>
#include <string>
#include <vector>

class Fields;

// What the remote parameters say about the versions of one store, and the gift for updating.
struct YmVersionConfig {
    using Props = std::vector<std::pair<int, int>>; // item and amount, as listed

    std::string latestVersion, minVersion;
    std::vector<std::string> forceUpdateVersions;
    std::string updateMessage;
    int coin = 0, diamond = 0;
    std::string props; // "109101_2,109121"
    void Describe(Fields& f);

    const Props& PropsDictionary() const; // a bad entry is logged and skipped

private:
    mutable std::optional<Props> _propsDictionary;
};
