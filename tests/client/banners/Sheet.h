/*
 * Base for tests that look at single widgets: it starts the game and covers it with a coloured
 * canvas. Open has to come first, since it creates the sheet under which Add places each widget;
 * Save then writes a picture of the result.
 */
#pragma once

#include "client/core/GameServices.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "tests/client/GameOnDevice.h"

namespace client {

/// Shows widgets on a plain background in front of the running game.
class Sheet : public GameOnDevice {
protected:
    Sheet() { screen = {1080, 1688}; }

    void Open(engine::Color ground) {
        Start();
        Until([this] { return GameServices::Data() && driver->Sees("PlayerName"); });
        _sheet = &driver->GetScene().Create("Sheet");
        _sheet->Add<engine::Canvas>().SetSortingOrder(1000);
        engine::Node& node = _sheet->AddChild("Ground");
        // Anchors in opposite corners and no extra size stretch the ground over the whole canvas.
        node.SetAnchors({0, 0}, {1, 1});
        node.SetSizeDelta({0, 0});
        node.Add<engine::Image>().SetColor(ground);
    }

    /// Adds a widget. `position` is measured from the upper left corner.
    template <class T>
    T& Add(const char* widget, engine::Vec2 position) {
        const auto source = driver->Get<engine::Resources>().Load<engine::Template>(widget);
        engine::Node& node = engine::Instantiate(source->Root(), _sheet);
        node.SetAnchors({0, 1}, {0, 1});
        node.SetPivot({0, 1});
        // The canvas's y axis points up, so distances from the top become negative.
        node.SetAnchoredPosition({position.x, -position.y});
        return *node.Get<T>();
    }

    void Save(const std::string& name) {
        driver->Step(2);
        driver->SavePicture(std::filesystem::path(testing::TempDir()) / (name + ".png"));
    }

private:
    engine::Node* _sheet = nullptr;
};

}  // namespace client
