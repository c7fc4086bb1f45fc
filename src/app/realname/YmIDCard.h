#pragma once
#include "engine/frame/DateTime.h"

#include <map>

enum class AgeState { 未认证, 成年, 年龄16到18, 年龄8到16, 年龄8岁以下 }; // not verified, adult, and three bands of minors

// A resident identity number of 18 characters (GB 11643-1999), and what it tells of its holder.
class YmIDCard {
public:
    static constexpr size_t NEW_CARD_NUMBER_LENGTH = 18;

    explicit YmIDCard(std::string cardId = {}) : m_CardID(std::move(cardId)) {}
    const std::string& CardId() const { return m_CardID; }

    bool Validate() const;
    std::optional<DateTime> GetBirthDate() const;
    int GetAge() const; // 0 without a birth date
    AgeState GetAgeState() const { return GetAgeState(GetAge()); }
    std::string getAddressCode() const; // its region's name, or nothing
    int GetGenderCode() const { return m_CardID.size() == NEW_CARD_NUMBER_LENGTH ? m_CardID[16] & 1 : 0; }
    bool IsMale() const { return GetGenderCode() == 1; }
    bool IsFemale() const { return !IsMale(); }

    static int GetAge(DateTime birthdate);
    static AgeState GetAgeState(int age);
    static const std::map<std::string, std::string>& GetAreaCode();

private:
    std::string m_CardID;
};
