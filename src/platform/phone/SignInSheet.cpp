#include "platform/phone/SignInSheet.h"

static const AssetKey sheetKey("Assets/Phone/SignInSheet.prefab");

Task<bool> SignInSheet::Ask() {
    Ref<SignInSheet> sheet = co_await Open<SignInSheet>(sheetKey);
    if (!sheet) co_return false;
    bool signsIn = co_await sheet->m_Answer;
    sheet->Close();
    co_return signsIn;
}
