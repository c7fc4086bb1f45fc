#pragma once

// The stars of the Season, which registers itself as Service<SeasonStars>. Without it the bar counts 0.
class SeasonStars {
public:
    virtual ~SeasonStars() = default;
    virtual int GetCurrentUserStar() const = 0;
};
