#pragma once
// What the doll's scene is about at the moment. All its parts read it; UserInteraction writes it.
#include <string>

#include "toolkit/visit/Visit.h"

namespace Facelet {

using Toolkit::PerVisit;

enum class GameState {
  EditCharacter,
  ZoomedInHead,
  ZoomedInBody,
  ZoomedInLegs,
  ZoomedInLeftArm,
  ZoomedInRightArm
};
enum class MenuState { Paint, Headparts, Faceparts, Stamps, Accessories, None };

struct Game {
  static inline PerVisit<GameState> gameState{GameState::EditCharacter};
  static inline PerVisit<MenuState> menuState{MenuState::Paint};
  static inline PerVisit<std::string> editedBodyPart;  // "None" when the doll has nothing to react to
  static bool IsZoomed() { return gameState != GameState::EditCharacter; }
};

// What is meant for a screen 2,048 pixels high, on this one: all feel the same to a finger.
float Pixels(float ofTallScreen);

// "Head", "Chest", "LeftArm", "RightArm" or "Legs": as the doll's poses call it.
const char* PoseName(GameState state);

// Below it there are fewer pieces to a face, and smaller skins.
bool HasLittleMemory();

}  // namespace Facelet
