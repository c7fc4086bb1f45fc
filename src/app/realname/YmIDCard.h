/*
 * Reads birth date, age, sex and region out of an identity number, and checks whether the number
 * can be genuine. The constructor accepts any string; a wrong length shows up as a missing birth
 * date, from which age 0 and the unverified state follow. Ages are counted by Time::Clock, so they
 * move on while the number stays the same. The static GetAge and GetAgeState serve callers who
 * have a date or an age but no number.
 */
#pragma once
#include "engine/frame/DateTime.h"
#include "engine/frame/Time.h"

#include <algorithm>
#include <map>

enum class AgeState { 未认证, 成年, 年龄16到18, 年龄8到16, 年龄8岁以下 }; // not verified, adult, and three bands of minors

// A resident identity number of 18 characters (GB 11643-1999), and what it tells of its holder.
class YmIDCard {
public:
    static constexpr size_t NEW_CARD_NUMBER_LENGTH = 18;

    explicit YmIDCard(std::string cardId = {}) : m_CardID(std::move(cardId)) {}
    const std::string& CardId() const { return m_CardID; }

    bool Validate() const {
        auto birth = GetBirthDate();
        // A birth date exists only for 18 characters, so the indexing below stays inside the
        // string. The first day of 1900 and today's present moment are already out of range.
        if (!birth || *birth <= MIN_BIRTH_DATE || *birth >= Time::Clock()) return false;
        int sum = 0;
        for (size_t i = 0; i < std::size(VERIFY_CODE_WEIGHT); ++i) {
            if (m_CardID[i] < '0' || m_CardID[i] > '9') return false;
            sum += VERIFY_CODE_WEIGHT[i] * (m_CardID[i] - '0');
        }
        // The weighted sum of the first 17 digits, modulo 11, picks the last character. A sum of
        // 167 leaves 2, and place 2 of VERIFY_CODE is X. A small x is accepted too.
        return VERIFY_CODE[size_t(sum % 11)] == (m_CardID.back() == 'x' ? 'X' : m_CardID.back());
    }

    std::optional<DateTime> GetBirthDate() const {
        if (m_CardID.size() != NEW_CARD_NUMBER_LENGTH) return std::nullopt;
        // Characters 7 to 14 hold year, month and day.
        return DateTime::Parse(m_CardID.substr(6, 8), "yyyyMMdd");
    }
    int GetAge() const { // 0 without a birth date
        auto birth = GetBirthDate();
        return birth ? GetAge(*birth) : 0;
    }
    AgeState GetAgeState() const { return GetAgeState(GetAge()); }
    std::string getAddressCode() const { // its region's name, or nothing
        auto found = GetAreaCode().find(m_CardID.substr(0, 2));
        return found == GetAreaCode().end() ? "" : found->second;
    }
    // The 17th digit is odd for men. The codes of the characters 0 to 9 start at an even 48, so
    // the lowest bit is the digit's own.
    int GetGenderCode() const { return m_CardID.size() == NEW_CARD_NUMBER_LENGTH ? m_CardID[16] & 1 : 0; }
    bool IsMale() const { return GetGenderCode() == 1; }
    bool IsFemale() const { return !IsMale(); }

    static int GetAge(DateTime birthdate) {
        const DateTime today = Time::Clock();
        const bool birthdayToCome = std::pair(today.Month(), today.Day()) < std::pair(birthdate.Month(), birthdate.Day());
        // Takes one year off until the birthday comes. For somebody born on 10 September 2010, 9
        // September 2024 gives 13 and the next day 14. A date in the future gives 0.
        return std::max(0, today.Year() - birthdate.Year() - birthdayToCome);
    }

    static AgeState GetAgeState(int age) {
        using enum AgeState;
        // Each band starts at its lower age: 7 is below 8, 8 and 15 share a band, 17 is the last
        // minor and 18 is an adult. 0 also stands for no birth date.
        return age < 1 ? 未认证 : age < 8 ? 年龄8岁以下 : age < 16 ? 年龄8到16 : age < 18 ? 年龄16到18 : 成年;
    }

    static const std::map<std::string, std::string>& GetAreaCode() {
        static const std::map<std::string, std::string> regions = {
            {"11", "北京"},   {"12", "天津"}, {"13", "河北"}, {"14", "山西"}, {"15", "内蒙古"}, {"21", "辽宁"}, {"22", "吉林"},
            {"23", "黑龙江"}, {"31", "上海"}, {"32", "江苏"}, {"33", "浙江"}, {"34", "安徽"},   {"35", "福建"}, {"36", "江西"},
            {"37", "山东"},   {"41", "河南"}, {"42", "湖北"}, {"43", "湖南"}, {"44", "广东"},   {"45", "广西"}, {"46", "海南"},
            {"50", "重庆"},   {"51", "四川"}, {"52", "贵州"}, {"53", "云南"}, {"54", "西藏"},   {"61", "陕西"}, {"62", "甘肃"},
            {"63", "青海"},   {"64", "宁夏"}, {"65", "新疆"}, {"71", "台湾"}, {"81", "香港"},   {"82", "澳门"}, {"91", "国外"},
        };
        return regions;
    }

private:
    static constexpr std::string_view VERIFY_CODE = "10X98765432";
    static constexpr int VERIFY_CODE_WEIGHT[] = {7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2};
    static inline const DateTime MIN_BIRTH_DATE{1900, 1, 1};

    std::string m_CardID;
};
