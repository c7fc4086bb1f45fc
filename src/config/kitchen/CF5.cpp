#include "config/kitchen/CF5.h"

#include "engine/core/Log.h"

void CF5::Describe(Fields& f) {
    f("id", &id), f("f1", &f1).To("food");
    f("did", &did).To("device"), f("dv", &dv);
    f("fr", &fr).To("food"), f("frc", &frc), f("td", &td).To("device");
    f("ft", &ft), f("pi", &pi), f("o", &o), f("ts1", &ts1);
}

void CF5::Helper::CacheData() {
    std::set<int> seen;
    for (const CF5& row : data)
        if (!seen.insert(row.id).second) Log::Warning("CF5 重复数据！ID:{}", row.id);
}
