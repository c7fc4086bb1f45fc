#pragma once
#include "engine/core/Command.h"
#include "engine/pictures/Colour.h"
#include "engine/pictures/Pixels.h"

#include <functional>

struct SDL_Renderer;

// The window, or something that nobody sees to draw pictures on. It outlives a reset of the engine.
class Window {
public:
    struct Graphics { // what draws; a text is empty where the driver doesn't tell
        std::string api, name, vendor, version;
        bool drawsOnPictures = false;
    };

    // What the command line asks for: a window, or none with --headless. With --shot, the frames up to --at run without
    // waiting, then the picture is written and the program ends.
    static void Start(const Arguments& arguments);

    static void SetLook(std::string title, std::string icon); // before it opens; the icon is a picture's key
    static bool OpenHidden();           // something to draw pictures on, if nothing is there yet; false when that's impossible
    static void Close();                // once no texture is left
    static void TakePart();             // in the frame, again after a reset of the engine
    static SDL_Renderer* GetRenderer(); // none while nothing is drawn
    static bool Shown();
    static void SetSize(glm::ivec2 size);
    static void Draw();       // all cameras
    static void PollEvents(); // into Input, Screen and Lifecycle
    static bool HasTouch();
    static void ShowHand(bool shown); // in place of the mouse's arrow
    static void WantText(bool wanted);

    // What `draw` sends to the renderer, drawn out of sight. Empty, and an error, when nothing can be drawn here.
    static Pixels Read(glm::ivec2 size, Colour background, const std::function<void()>& draw);
    static int LargestPicture(); // width and height
    static Graphics GetGraphics();

private:
    static bool Open(glm::ivec2 size); // none: as fits the screen
};
