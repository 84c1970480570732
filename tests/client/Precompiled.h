#pragma once

#include "tests/Precompiled.h"
#include "tests/client/PlayerAtHome.h"
