#pragma once
#include "userdata/player/MainSave.h"
#include "userdata/saves/AllOrNothing.h"

// What an event keeps in the main save, as one record: a reset forgets all of it, and so what is added to it tomorrow.
//     struct Match : SavedGroup {
//         Saved<int> level{this, "KEY_TENNIS_LEVEL", 1};
//         SavedEach<bool> chimed{this, "KEY_TENNIS_SOUND_PLAYED"}; // chimed[3], chimed[4], …
//     } m_Match;
// Nothing is remembered outside the save. Only what isn't const can be written.
class SavedGroup {
public:
    SavedGroup() = default;
    SavedGroup(const SavedGroup&) = delete;

    void Add(const std::string& key, bool each) { m_Keys.emplace_back(key, each); }
    void Reset() {
        AllOrNothing::Write([this] {
            for (const auto& [key, each] : m_Keys) each ? MainSave().DeleteAll(key) : MainSave().Delete(key);
        });
    }

private:
    std::vector<std::pair<std::string, bool>> m_Keys; // true: all that begin so
};

template <class T>
class Saved {
public:
    Saved(SavedGroup* group, std::string key, T unset = {}) : Saved(std::move(key), std::move(unset)) { group->Add(m_Key, false); }
    explicit Saved(std::string key, T unset = {}) : m_Key(std::move(key)), m_Unset(std::move(unset)) {} // of no record
    Saved(const Saved&) = delete;

    bool IsSet() const { return MainSave().HasKey(m_Key); }
    operator T() const { return Get(); }
    T Get() const {
        const YmKVDataBase& save = MainSave();
        if constexpr (std::is_same_v<T, bool>) return save.ReadBool(m_Key, m_Unset);
        else if constexpr (std::is_same_v<T, int>) return save.ReadInt(m_Key, m_Unset);
        else if constexpr (std::is_same_v<T, std::int64_t>) return save.ReadLong(m_Key, m_Unset);
        else if constexpr (std::is_same_v<T, float>) return save.ReadFloat(m_Key, m_Unset);
        else return save.ReadString(m_Key, m_Unset);
    }

    void operator=(const T& value) {
        YmKVDataBase& save = MainSave();
        if constexpr (std::is_same_v<T, bool>) save.WriteBool(m_Key, value);
        else if constexpr (std::is_same_v<T, int>) save.WriteInt(m_Key, value);
        else if constexpr (std::is_same_v<T, std::int64_t>) save.WriteLong(m_Key, value);
        else if constexpr (std::is_same_v<T, float>) save.WriteFloat(m_Key, value);
        else save.WriteString(m_Key, value);
    }
    void operator+=(const T& more) { *this = Get() + more; }
    void Reset() { MainSave().Delete(m_Key); }

private:
    const std::string m_Key;
    const T m_Unset;
};

// One for each number or name behind the key.
template <class T>
class SavedEach {
public:
    SavedEach(SavedGroup* group, std::string key, T unset = {}) : m_Key(std::move(key)), m_Unset(std::move(unset)) {
        group->Add(m_Key, true);
    }

    Saved<T> operator[](const auto& which) { return Saved<T>(fmt::format("{}{}", m_Key, which), m_Unset); }
    const Saved<T> operator[](const auto& which) const { return Saved<T>(fmt::format("{}{}", m_Key, which), m_Unset); }
    void Reset() { MainSave().DeleteAll(m_Key); }

private:
    const std::string m_Key;
    const T m_Unset;
};
