#pragma once
#include "platform/phone/LocalPhone.h"

#include <set>

// One of the phone's named classes. A call that fails is logged once and gives the default: a missing vibrator must not
// swallow a button press.
class PhoneClass {
public:
    explicit PhoneClass(std::string name) : m_Name(std::move(name)) {}

    template <class R = std::monostate, class... Args>
    R Call(const std::string& method, const Args&... args) {
        PhoneValue answer = Ask(method, {PhoneValue(args)...});
        R* fits = std::get_if<R>(&answer);
        return fits ? std::move(*fits) : R();
    }

private:
    std::string m_Name;
    std::set<std::string> m_FailedCalls;

    PhoneValue Ask(const std::string& method, const LocalPhone::Arguments& arguments);
};
