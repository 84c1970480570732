#pragma once

// What two of five of the client's sources include, or more. A change to any of it compiles them all.

#include "client/core/GamePanel.h"
#include "client/core/GameServices.h"
#include "client/core/PanelsManager.h"
#include "cmake/Precompiled.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "framework/ui/MultiSwitch.h"
#include "framework/ui/TextSetter.h"
#include "game/model/Player.h"
#include "game/model/Root.h"
