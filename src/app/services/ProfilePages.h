#pragma once

// The player's face, frame and name, as Service<ProfilePages>. While it is absent, the map shows no face.
class ProfilePages {
public:
    virtual ~ProfilePages() = default;
    virtual void ShowAvatars() = 0;
    virtual void UpdateAvatars() = 0; // every face in the scene, inactive ones too
};
