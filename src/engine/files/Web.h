#pragma once
#include "engine/frame/Task.h"

#include <string>
#include <utility>
#include <vector>

struct WebAnswer {
    enum class Result {
        Success,
        ConnectionError,     // no network, no such host, an unknown certificate, too late
        ProtocolError,       // the server answers with a status of 400 or above
        DataProcessingError, // the answer can't be taken
        UnknownError,
    };
    Result result = Result::Success;
    int status = 0;    // of HTTP; 0 when no answer came
    std::string text;  // what came, whatever the status
    std::string error; // for the log; empty on success

    explicit operator bool() const { return result == Result::Success; }
};

// Requests over HTTP. Certificates are always checked.
class Web {
public:
    using Pairs = std::vector<std::pair<std::string, std::string>>;

    static Task<WebAnswer> Get(std::string url, Pairs headers = {}, float timeout = 10); // seconds; 0: none
    static Task<WebAnswer> PostForm(std::string url, Pairs form, Pairs headers = {}, float timeout = 10);

    // The address of one of the game's services, such as "params": the setting "host.params". Empty by default,
    // and then every request to it fails at once, as without a network.
    static std::string Host(std::string_view service);
};
