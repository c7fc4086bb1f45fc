#pragma once
#include "engine/files/Json.h"

// A whole list as JSON: {"Items":[...]} or {"data":[...]}, which readers of records understand.
class YmJsonHelper {
    template <class T>
    struct Wrapper {
        std::vector<T> Items;
        void Describe(Fields& f) { f("Items", &Items); }
    };
    template <class T>
    struct WrapperDatas {
        std::vector<T> data;
        void Describe(Fields& f) { f("data", &data); }
    };

public:
    template <class T>
    static std::optional<std::vector<T>> FromJson(const std::string& json) { // none when it is anything else
        Wrapper<T> wrapper;
        if (!IsJson(json) || !ReadJsonText(wrapper, json, "Items")) return std::nullopt;
        return std::move(wrapper.Items);
    }
    template <class T>
    static std::string ToJson(std::vector<T> array) {
        return WriteJsonText(Wrapper<T>{std::move(array)});
    }
    template <class T>
    static std::string ToJsonDatas(std::vector<T> array, bool prettyPrint) {
        return WriteJsonText(WrapperDatas<T>{std::move(array)}, prettyPrint);
    }
};
