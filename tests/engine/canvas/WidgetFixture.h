/*
 * Gives widget tests a driver with a small screen, a canvas in its scene and short helpers that
 * build nodes on it. The helpers build on one another and return a reference to what they made, so
 * calls can be nested; the node tree keeps the objects, not the caller.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "tests/driver/Driver.h"

namespace engine {

/// An empty screen for widgets. One unit is one pixel, and positions are relative to the parent's centre.
class WidgetFixture : public testing::Test {
protected:
    WidgetFixture() { canvas.Add<Canvas>(); }

    static Node& Add(Node& parent, const std::string& name, Vec2 position, Vec2 size) {
        Node& node = parent.AddChild(name);
        node.SetSizeDelta(size);
        node.SetAnchoredPosition(position);
        return node;
    }
    static Node& AddImage(Node& parent, const std::string& name, Vec2 position, Vec2 size) {
        Node& node = Add(parent, name, position, size);
        node.Add<Image>();
        return node;
    }
    static Button& AddButton(Node& parent, const std::string& name, Vec2 position = {},
                             Vec2 size = {200, 80}) {
        return AddImage(parent, name, position, size).Add<Button>();
    }
    /// Adds a label that fills its parent.
    static Label& AddLabel(Node& parent, const std::string& name, const std::string& text) {
        Node& node = Add(parent, name, {}, {});
        // With anchors at opposite corners the size is relative to the parent's, so a size of zero
        // means exactly as large as the parent.
        node.SetAnchors({0, 0}, {1, 1});
        Label& label = node.Add<Label>();
        label.SetText(text);
        return label;
    }

    template <class... Args>
    static std::shared_ptr<int> CountCalls(Signal<Args...>& signal) {
        // The caller and the subscription share the count, so it stays valid whichever of them
        // goes first.
        auto count = std::make_shared<int>(0);
        signal.Subscribe([count](Args...) { ++*count; });
        return count;
    }

    // Must stay above `canvas`, which is created in this driver's scene.
    Driver driver{{.width = 640, .height = 1136}};
    Node& canvas = driver.GetScene().Create("Canvas");
};

}  // namespace engine
