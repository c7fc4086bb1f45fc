#pragma once

// Tells for which age the game is, as Service<AgeTips>. While it is absent, its button is hidden.
class AgeTips {
public:
    virtual ~AgeTips() = default;
    virtual void ShowAgeTips() = 0;
};
