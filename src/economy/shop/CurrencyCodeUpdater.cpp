#include "economy/shop/CurrencyCodeUpdater.h"

#include "economy/shop/ShopDataManager.h"
#include "engine/scene/Node.h"
#include "ui/words/YmUILangText.h"

std::span<const CurrencyCodeUpdater::Symbol> CurrencyCodeUpdater::CurrencySymbolMap() {
    static constexpr Symbol symbols[] = {
        {"USD", "$"},     {"CAD", "CA$"},  {"EUR", "€"},    {"AFN", "Af"},   {"ARS", "AR$"},  {"AUD", "AU$"},  {"AZN", "man."},
        {"BAM", "KM"},    {"BDT", "Tk"},   {"BHD", "BD"},   {"BIF", "FBu"},  {"BND", "BN$"},  {"BOB", "Bs"},   {"BRL", "R$"},
        {"BYN", "Br"},    {"BZD", "BZ$"},  {"CLP", "CL$"},  {"CNY", "CN￥"}, {"COP", "CO$"},  {"CRC", "₡"},    {"CVE", "CV$"},
        {"CZK", "Kč"},    {"DJF", "Fdj"},  {"DKK", "Dkr"},  {"DOP", "RD$"},  {"DZD", "DA"},   {"EEK", "Ekr"},  {"ERN", "Nfk"},
        {"ETB", "Br"},    {"GBP", "£"},    {"GHS", "GH₵"},  {"GNF", "FG"},   {"HKD", "HK$"},  {"HRK", "kn"},   {"HUF", "Ft"},
        {"IDR", "Rp"},    {"ILS", "₪"},    {"INR", "₹"},    {"ISK", "Ikr"},  {"JMD", "J$"},   {"JOD", "JD"},   {"KES", "Ksh"},
        {"KMF", "CF"},    {"KRW", "₩"},    {"KWD", "KD"},   {"LBP", "L.L."}, {"LKR", "SLRs"}, {"LTL", "Lt"},   {"LVL", "Ls"},
        {"LYD", "LD"},    {"MOP", "MOP$"}, {"MUR", "MURs"}, {"MXN", "MX$"},  {"MYR", "RM"},   {"MZN", "MTn"},  {"NAD", "N$"},
        {"NGN", "₦"},     {"NIO", "C$"},   {"NOK", "Nkr"},  {"NPR", "NPRs"}, {"NZD", "NZ$"},  {"PAB", "B/."},  {"PEN", "S/."},
        {"PHP", "₱"},     {"PKR", "PKRs"}, {"PLN", "zł"},   {"PYG", "₲"},    {"QAR", "QR"},   {"RSD", "din."}, {"SAR", "SR"},
        {"SEK", "Skr"},   {"SGD", "S$"},   {"SOS", "Ssh"},  {"SYP", "SY£"},  {"THB", "฿"},    {"TND", "DT"},   {"TOP", "T$"},
        {"TRY", "TL"},    {"TTD", "TT$"},  {"TWD", "NT$"},  {"TZS", "TSh"},  {"UAH", "₴"},    {"UGX", "USh"},  {"UYU", "$U"},
        {"VEF", "Bs.F."}, {"VND", "₫"},    {"XAF", "FCFA"}, {"XOF", "CFA"},  {"YER", "YR"},   {"ZAR", "R"},    {"ZMK", "ZK"},
        {"ZWL", "ZWL$"},
    };
    return symbols;
}

std::string CurrencyCodeUpdater::Sign() {
    std::string code = ShopDataManager::Instance().GetCurrencyCode();
    if (code == "CNY" && YmGameConfigManager::Instance().IsChannelCN()) return "￥";
    auto symbols = CurrencySymbolMap();
    auto found = std::ranges::find(symbols, code, &Symbol::code);
    return found == symbols.end() ? code : std::string(found->sign);
}

void CurrencyCodeUpdater::Show(const Component& text, std::function<std::string()> price) {
    auto* updater = text.GetNode()->GetOrAdd<CurrencyCodeUpdater>();
    updater->m_Words = std::move(price);
    updater->OnCurrencyCodeChanged();
}

void CurrencyCodeUpdater::Awake() {
    Own(ShopDataManager::Instance().CurrencyCodeDelegate.Add([this] { OnCurrencyCodeChanged(); }));
    OnCurrencyCodeChanged();
}

void CurrencyCodeUpdater::OnCurrencyCodeChanged() { GetNode()->GetOrAdd<YmUILangText>()->SetText(m_Words()); }
