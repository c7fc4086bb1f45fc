#pragma once
#include "platform/phone/LocalPhone.h"

// The stand-in server's gift codes: those of giftcodes.json in its folder, each good once for every account.
//     phone code fail    also: ok, never, twice, "ok after 40", an error's number, a message of its own
class LocalGiftCodes {
public:
    struct Item {
        int type = 0;
        std::string data;
        void Describe(Fields& f);
    };

    static void AddTo(LocalPhone& phone);
    static bool Issue(const std::string& code, std::vector<Item> items); // in place of one that reads the same

private:
    struct Code {
        std::string code;
        std::vector<Item> items;
        std::vector<std::string> usedBy; // accounts
        void Describe(Fields& f);
    };
    struct Book {
        std::vector<Code> codes;
        Code* Find(const std::string& code);
        void Describe(Fields& f);
    };

    static Book Read();
    static bool Write(const Book& book);
    static void Verify(const std::string& code);
    static void Finish(const std::string& code);
};
