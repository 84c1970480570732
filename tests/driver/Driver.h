#pragma once

#include <functional>
#include <source_location>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/app/App.h"
#include "engine/canvas/EventSystem.h"
#include "engine/data/Instantiate.h"
#include "engine/data/Resources.h"
#include "engine/render/Display.h"
#include "tests/driver/Reach.h"

namespace engine {

/// Thrown when the driver can't do what a test asks, such as tap a covered button, or when a wait times out.
/// Fails the test unless it is caught.
class DriverError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Runs the game without a window and uses it as a player does: touching an object fails if a player
/// couldn't, for example because it is covered or off the screen.
///
///     driver.Tap("Shop/Buy");
///     EXPECT_EQ(driver.Text("Gems/Count"), "90");
///
/// `target` is the end of an active object's path, such as "Shop/Close". If no path matches, it is the whole
/// text of a visible label, without tags. Distances are in canvas units: a phone's screen is 640 units wide.
/// Frames run, and time passes, only during calls such as `Step`, `Wait` and `Tap`.
class Driver {
public:
    using Where = std::source_location;

    struct Config {
        int width = 720;
        int height = 1280;
        std::filesystem::path dataFolder;
        std::string productName = EngineConfig().productName;
        void (*registerTypes)(TypeRegistry& types) = nullptr;
        /// Searched before the game's own content.
        std::vector<std::filesystem::path> contentFolders;
        /// Called before each frame. `seconds` is the length of the frame.
        std::function<void(float seconds)> beforeFrame;
    };

    Driver() : Driver(Config()) {}
    explicit Driver(const Config& config);

    Engine& GetEngine() { return _app.GetEngine(); }
    Scene& GetScene() { return GetEngine().GetScene(); }
    template <class Part>
    Part& Get() {
        return GetEngine().Get<Part>();
    }

    static constexpr float FRAME_SECONDS = 1.0f / 60;
    void Step(int frames = 1, float secondsEach = FRAME_SECONDS);
    void Wait(float seconds);
    /// Changes only the calendar time, as when a player sets the device's clock.
    void MoveWallClock(std::chrono::seconds by) { _time.SetWall(_time.WallNow() + by); }
    /// Runs frames until the condition is true. Fails if that takes more than `seconds` of simulated time.
    void WaitUntil(const std::function<bool()>& condition, float seconds = 5, Where where = Where::current());

    /// Returns the active object that matches `target`. Fails if there is none or more than one.
    Node& Find(std::string_view target, Where where = Where::current());
    std::vector<Node*> FindAll(std::string_view target);
    /// Returns the component of the object or, if it has none, the first one among its descendants. Fails if
    /// there is none.
    template <class T>
    T& Find(std::string_view target, Where where = Where::current()) {
        if (T* component = Find(target, where).GetInChildren<T>()) return *component;
        Fail(where, "there is no " + TypeName(typeid(T)) + " on " + std::string(target));
    }

    /// Returns the text of the object's label or, if it has none, of the first label among its descendants.
    /// Tags are removed.
    std::string Text(std::string_view target, Where where = Where::current());
    /// Whether an object that matches `target` is on the screen, at least in part, and not faded out. It may
    /// still be covered by another object.
    bool Sees(std::string_view target);

    /// Taps the middle of the object. Fails if a player couldn't, for example because the object is covered
    /// or disabled. An object that doesn't react to taps itself, such as the text on a button, counts as part
    /// of its nearest ancestor that does. Buttons ignore taps that come too soon after they appeared (see
    /// Tap.h), so `Tap` first waits, for up to 5 s, until the tap would be accepted.
    void Tap(std::string_view target, Where where = Where::current()) { Tap(Find(target, where), where); }
    void Tap(Node& target, Where where = Where::current());
    /// Puts the finger down in the middle of the object and keeps it there. Waits and fails like `Tap`, but
    /// also accepts objects that can only be dragged.
    void Press(std::string_view target, Where where = Where::current()) { Press(Find(target, where), where); }
    void Press(Node& target, Where where = Where::current());
    /// Moves the finger by `way` after a `Press`. Right and up are positive.
    void Move(Vec2 way, float seconds = 0.2f);
    void Release();
    /// Presses the object, moves the finger by `way` and holds it still before lifting it, so that lists
    /// don't keep scrolling.
    void Drag(std::string_view target, Vec2 way, Where where = Where::current());
    /// Like `Drag`, but faster, and lifts the finger while it is still moving, so that lists keep scrolling.
    void Swipe(std::string_view target, Vec2 way, Where where = Where::current());
    /// Taps this point without waiting, whatever is there. `point` is in screen pixels from the lower-left
    /// corner.
    void TapAt(Vec2 point);

    /// Types into the input field that is being edited. Fails if there is none.
    void Type(std::string_view text, Where where = Where::current());
    void PressKey(Key key, bool shift = false, bool control = false);
    /// Presses the phone's back key.
    void PressBack() { PressKey(Key::Escape); }

    /// Passes an event to the game as if it had come from the system, and runs a frame.
    void Send(InputEvent event);

    Pixels Picture();
    /// Saves a screenshot for developers to look at. To save time, this does nothing unless the environment
    /// variable TEST_TMPDIR is set or `isAlways` is true. `testing::TempDir()` returns the folder that
    /// TEST_TMPDIR names.
    void SavePicture(const std::filesystem::path& file, bool isAlways = false);
    /// If TEST_TMPDIR is set, saves a screenshot in that folder, for a test that gives up waiting. The file
    /// is named after the test's file and line.
    void SaveLastPicture(const Where& where);

private:
    [[noreturn]] static void Fail(const Where& where, const std::string& what);

    void TouchDown(Node& target, TouchKind touch, const Where& where);
    void SendFinger(InputKind kind, Vec2 point);

    const std::function<void(float)> _beforeFrame;
    ManualTime _time;
    App _app;
    Vec2 _finger;
};

}  // namespace engine
