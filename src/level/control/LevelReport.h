#pragma once
#include <vector>

struct LevelContinue;
struct LevelId;

// A level has started; and how often it did at this star.
void ReportStart(const LevelId& id);
int StartsOf(const LevelId& id);

// What statistics, analytics and daily tasks hear of items that a level uses.
void ReportItemUse(int item);
void ReportCustomerItem(int item, bool free);                                // a tutorial's free one hardly counts
void ReportItemsTaken(const std::vector<int>& items);                        // stocked and unlimited ones are counted apart
void ReportContinue(int item, const LevelContinue& paid, bool secondChance); // at the day's end, or after a lose condition
