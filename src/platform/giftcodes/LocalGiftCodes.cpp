#include "platform/giftcodes/LocalGiftCodes.h"

#include "engine/files/Json.h"

#include <nlohmann/json.hpp>

namespace {
constexpr const char *Unknown = "6002", *Used = "6003", *Refused = "9000";
constexpr double AnswerSeconds = 0.3;

LocalPhone& Phone() { return LocalPhone::Instance(); }
Files::Path File() { return Phone().ServerFolder() / "giftcodes.json"; }
} // namespace

void LocalGiftCodes::Item::Describe(Fields& f) { f("type", &type), f("data", &data); }
void LocalGiftCodes::Code::Describe(Fields& f) { f("code", &code), f("items", &items), f("usedBy", &usedBy); }
void LocalGiftCodes::Book::Describe(Fields& f) { f("codes", &codes); }

LocalGiftCodes::Code* LocalGiftCodes::Book::Find(const std::string& code) {
    auto found = std::ranges::find(codes, code, &Code::code);
    return found == codes.end() ? nullptr : &*found;
}

void LocalGiftCodes::AddTo(LocalPhone& phone) {
    phone.Add(LocalPhone::MainClass, "verifyCDKey", [](auto& a) { return Verify(TextOf(a.at(0))), PhoneValue(); });
    phone.Add(LocalPhone::MainClass, "finishCDKey", [](auto& a) { return Finish(TextOf(a.at(0))), PhoneValue(); });
}

bool LocalGiftCodes::Issue(const std::string& code, std::vector<Item> items) {
    Book book = Read();
    std::erase_if(book.codes, [&](const Code& old) { return old.code == code; });
    book.codes.push_back({code, std::move(items), {}});
    return Write(book);
}

void LocalGiftCodes::Verify(const std::string& code) {
    auto [outcome, own, late, given] = Phone().ScriptOf("code");
    double seconds = AnswerSeconds + late;
    auto fail = [&](const std::string& error) {
        Phone().Send("HandleCDKeyFailed", JsonText(Json{{"data", {{"cdkey", code}, {"errorCode", error}}}}), seconds);
    };
    if (outcome == LocalPhone::Outcome::Silent) return;
    if (outcome == LocalPhone::Outcome::Failed || own == "cancel") return fail(Refused);
    if (!own.empty() && own != "twice")
        return own.find_first_not_of("0123456789") == own.npos ? fail(own) : Phone().Send("HandleCDKEYSuccess", own, seconds);

    Book book = Read();
    const Code* known = book.Find(code);
    if (!known) return fail(Unknown);
    if (std::ranges::count(known->usedBy, Phone().Account())) return fail(Used);
    Json type{{"data", ToJson(TypeOf<std::vector<Item>>(), &known->items)}};
    std::string answer = JsonText(Json{{"data", {{"cdkey", code}, {"type", type}}}});
    for (int i = 0; i < (own.empty() ? 1 : 2); ++i) Phone().Send("HandleCDKEYSuccess", answer, seconds);
}

void LocalGiftCodes::Finish(const std::string& code) {
    Book book = Read();
    Code* known = book.Find(code);
    if (!known || std::ranges::count(known->usedBy, Phone().Account())) return;
    known->usedBy.push_back(Phone().Account());
    Write(book);
}

LocalGiftCodes::Book LocalGiftCodes::Read() {
    Book book;
    auto text = Files::Read(File());
    return text && ReadJsonText(book, *text, File().string()) ? book : Book();
}

bool LocalGiftCodes::Write(const Book& book) { return Files::Replace(File(), WriteJsonText(book, true)); }
