#include "userdata/saves/SaveStore.h"

#include "foundation/saves/YmGameUserData.h"
#include "userdata/saves/AllOrNothing.h"
#include "userdata/saves/SaveFolder.h"

YmKVDataBase* SaveStore::GetDataBase() {
    if (m_DataBase && !m_Closed) return m_DataBase.get();
    if (m_DataBase && m_DataBase->IsOpen()) return m_DataBase.get(); // a copy in memory
    m_Closed = false;                                                // a file that can't be opened isn't tried again at each value
    SaveFolder::FinishInterrupted();
    AllOrNothing::FinishInterrupted();
    m_DataBase = std::make_unique<YmKVDataBase>(YmGameUserData::gamePersistentDataPath() / m_FileName, [this] {
        m_Closed = !m_DataBase->IsOpen();
        Forget();
    });
    Opened(*m_DataBase);
    return m_DataBase.get();
}

void SaveStore::SaveAndClose() {
    if (m_DataBase && m_DataBase->IsOpen()) m_DataBase->Close();
    m_Closed = true;
    Forget();
}

bool SaveStore::ReplaceFile(std::string_view image) {
    AllOrNothing::FinishInterrupted();
    return YmKVDataBase::WriteToFile(YmGameUserData::gamePersistentDataPath() / m_FileName, image);
}
