#pragma once
#include "engine/player/Player.h"

// Who the app is, what it needs, and where it begins.
engine::App TheApp();
