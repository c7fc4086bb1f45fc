#pragma once
#include "foundation/saves/YmKVDataBase.h"

// The base of every save file: opened when first used, written through at each change.
// When the file is closed, emptied or replaced, by whomever, `Forget` empties what a store remembers of it.
class SaveStore {
public:
    virtual ~SaveStore() = default;

    YmKVDataBase* GetDataBase(); // others keep their own keys in it
    void Load() { GetDataBase(); }
    void SaveAndClose(); // the next use opens the file again
    void Clear() { GetDataBase()->Clear(); }
    bool ReplaceFile(std::string_view image); // false, and nothing changes, for what is no sound save file

    // A store around a copy in memory, which never touches the disk.
    template <class Store>
    static std::unique_ptr<Store> FromMemory(std::string image) {
        auto store = std::make_unique<Store>();
        store->m_DataBase = YmKVDataBase::FromBytes(std::move(image));
        return store;
    }

protected:
    explicit SaveStore(std::string fileName) : m_FileName(std::move(fileName)) {}
    virtual void Forget() {}
    virtual void Opened(YmKVDataBase&) {}

private:
    std::string m_FileName;
    std::unique_ptr<YmKVDataBase> m_DataBase;
    bool m_Closed = true;
};
