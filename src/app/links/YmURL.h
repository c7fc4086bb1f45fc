#pragma once

// A page on the web. Its host is a setting, "host.site" or "host.icp"; without one the player gets a message instead.
struct YmURL {
    static const YmURL PRIVACY, PROTOCOL, KIDS_PRIVACY, KIDS_PROTOCOL, ICP;

    const char *host, *path;
    void Open() const;
};
