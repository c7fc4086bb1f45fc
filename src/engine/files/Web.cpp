#include "engine/files/Web.h"

#include "engine/files/Settings.h"
#include "engine/frame/Frame.h"

#include <curl/curl.h>
#include <atomic>

namespace {

using Result = WebAnswer::Result;
constexpr std::size_t LongestAnswer = 64 << 20;

// Before any worker starts, and so gone after them: each leaves memory of the TLS library behind when it ends.
const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);

struct Request {
    std::string url;
    std::optional<Web::Pairs> form;
    Web::Pairs headers;
    float timeout;
    std::atomic<bool> givenUp = false;
};

std::size_t Take(char* bytes, std::size_t size, std::size_t count, void* into) {
    auto& text = *static_cast<std::string*>(into);
    if (text.size() + size * count > LongestAnswer) return 0; // ends the transfer
    text.append(bytes, size * count);
    return size * count;
}

Result ResultOf(CURLcode code, int status) {
    switch (code) {
    case CURLE_OK: return status >= 400 ? Result::ProtocolError : Result::Success;
    case CURLE_WRITE_ERROR:
    case CURLE_BAD_CONTENT_ENCODING: return Result::DataProcessingError;
    case CURLE_ABORTED_BY_CALLBACK:
    case CURLE_FAILED_INIT:
    case CURLE_OUT_OF_MEMORY: return Result::UnknownError;
    default: return Result::ConnectionError;
    }
}

WebAnswer Send(const Request& request) { // on a worker
    std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(ready == CURLE_OK ? curl_easy_init() : nullptr, curl_easy_cleanup);
    if (!curl) return {Result::UnknownError, 0, {}, "no web library"};

    WebAnswer answer;
    char error[CURL_ERROR_SIZE] = "";
    curl_easy_setopt(curl.get(), CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(curl.get(), CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl.get(), CURLOPT_REDIR_PROTOCOLS_STR, "https");
    curl_easy_setopt(curl.get(), CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl.get(), CURLOPT_MAXREDIRS, 10L);
    curl_easy_setopt(curl.get(), CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(curl.get(), CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl.get(), CURLOPT_TIMEOUT_MS, long(request.timeout * 1000));
    curl_easy_setopt(curl.get(), CURLOPT_ERRORBUFFER, error);
    curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, Take);
    curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &answer.text);
    curl_easy_setopt(curl.get(), CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl.get(), CURLOPT_XFERINFODATA, &request);
    curl_easy_setopt(
        curl.get(), CURLOPT_XFERINFOFUNCTION,
        +[](void* request, curl_off_t, curl_off_t, curl_off_t, curl_off_t) { return int(static_cast<const Request*>(request)->givenUp); });

    std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers(nullptr, curl_slist_free_all);
    for (auto& [name, value] : request.headers) headers.reset(curl_slist_append(headers.release(), (name + ": " + value).c_str()));
    curl_easy_setopt(curl.get(), CURLOPT_HTTPHEADER, headers.get());

    std::unique_ptr<curl_mime, decltype(&curl_mime_free)> form(request.form ? curl_mime_init(curl.get()) : nullptr, curl_mime_free);
    if (request.form) {
        for (auto& [name, value] : *request.form) {
            curl_mimepart* part = curl_mime_addpart(form.get());
            curl_mime_name(part, name.c_str());
            curl_mime_data(part, value.data(), value.size());
        }
        curl_easy_setopt(curl.get(), CURLOPT_MIMEPOST, form.get());
    }

    CURLcode code = curl_easy_perform(curl.get());
    long status = 0;
    curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &status);
    answer.status = int(status);
    answer.result = ResultOf(code, answer.status);
    if (code != CURLE_OK) answer.error = *error ? error : curl_easy_strerror(code);
    else if (!answer) answer.error = fmt::format("HTTP status {}", status);
    return answer;
}

Task<WebAnswer> Ask(std::string url, std::optional<Web::Pairs> form, Web::Pairs headers, float timeout) {
    if (!url.starts_with("https://") && !url.starts_with("http://")) co_return WebAnswer{Result::ConnectionError, 0, {}, "no host is set"};
    auto request = std::make_shared<Request>(std::move(url), std::move(form), std::move(headers), timeout);
    Subscription quit = Lifecycle::OnQuit().Add([request] { request->givenUp = true; }); // nobody waits for the web to end the game
    co_return co_await InBackground([request] { return Send(*request); });
}

} // namespace

Task<WebAnswer> Web::Get(std::string url, Pairs headers, float timeout) {
    return Ask(std::move(url), std::nullopt, std::move(headers), timeout);
}
Task<WebAnswer> Web::PostForm(std::string url, Pairs form, Pairs headers, float timeout) {
    return Ask(std::move(url), std::move(form), std::move(headers), timeout);
}

std::string Web::Host(std::string_view service) { return Settings::Get(fmt::format("host.{}", service), ""); }
