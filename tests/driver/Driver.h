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

/// What the player can't do, and why. Ends the test that wanted it.
class DriverError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Runs the game without a window and uses it as a player does: what can't be seen or reached can't be
/// touched.
///
///     Driver driver;
///     Instantiate(*driver.Get<Resources>().Load<Template>("panels/shop"));
///     driver.Tap("Buy");
///     EXPECT_EQ(driver.Text("Gems/Count"), "90");
///
/// An object is named by the end of its path, such as "Shop/Close", or by the text that it shows. Lengths are
/// canvas units, of which the screen is 640 wide. Time passes only in steps.
class Driver {
public:
    using Where = std::source_location;

    struct Config {
        int width = 720;
        int height = 1280;
        std::filesystem::path dataFolder;
        /// Else the engine's usual one.
        std::string productName = EngineConfig().productName;
        void (*registerTypes)(TypeRegistry& types) = nullptr;
        /// In front of the game's own content.
        std::vector<std::filesystem::path> contentFolders;
        /// Hears before each frame how long it will be.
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
    /// As when a player sets the device's clock.
    void MoveWallClock(std::chrono::seconds by) { _time.SetWall(_time.WallNow() + by); }
    /// Fails when it does not come true in time.
    void WaitUntil(const std::function<bool()>& condition, float seconds = 5, Where where = Where::current());

    /// The one active object of this name. Fails when there is none or when there are several.
    Node& Find(std::string_view target, Where where = Where::current());
    std::vector<Node*> FindAll(std::string_view target);
    /// The component on the object or the nearest below it.
    template <class T>
    T& Find(std::string_view target, Where where = Where::current()) {
        if (T* component = Find(target, where).GetInChildren<T>()) return *component;
        Fail(where, "there is no " + TypeName(typeid(T)) + " on " + std::string(target));
    }

    /// What the first label on or below the object says, without tags.
    std::string Text(std::string_view target, Where where = Where::current());
    /// Whether the player sees such an object or text.
    bool Sees(std::string_view target);

    /// A short touch in the middle of the object. Fails unless it reaches the object, or for a text the
    /// button that it is on. It is deliberate: before a button that commits, the player takes the moment that
    /// a decision needs.
    void Tap(std::string_view target, Where where = Where::current()) { Tap(Find(target, where), where); }
    void Tap(Node& target, Where where = Where::current());
    /// Puts the finger down and leaves it there. The same rules hold.
    void Press(std::string_view target, Where where = Where::current()) { Press(Find(target, where), where); }
    void Press(Node& target, Where where = Where::current());
    /// Moves the finger that is down.
    void Move(Vec2 way, float seconds = 0.2f);
    void Release();
    /// Holds still before letting go, so that nothing rolls on.
    void Drag(std::string_view target, Vec2 way, Where where = Where::current());
    /// Lets go in the movement.
    void Swipe(std::string_view target, Vec2 way, Where where = Where::current());
    /// Touches a place at once and whatever is there, in screen pixels from the lower-left corner.
    void TapAt(Vec2 point);

    /// Fails when no input field takes it.
    void Type(std::string_view text, Where where = Where::current());
    void PressKey(Key key, bool shift = false, bool control = false);
    /// The phone's back key.
    void PressBack() { PressKey(Key::Escape); }

    /// Hands an event to the game as if it had come from the system.
    void Send(InputEvent event);

    Pixels Picture();
    /// For those who look at them: they say where by TEST_TMPDIR. Nobody else waits for it.
    void SavePicture(const std::filesystem::path& file, bool isAlways = false);
    /// What there is instead of what a test has waited for in vain. The file is named after the line.
    void SaveLastPicture(const Where& where);

private:
    [[noreturn]] static void Fail(const Where& where, const std::string& what);

    void Reach(Node& target, TouchKind touch, const Where& where);
    void SendFinger(InputKind kind, Vec2 point);

    const std::function<void(float)> _beforeFrame;
    ManualTime _time;
    App _app;
    Vec2 _finger;
};

}  // namespace engine
