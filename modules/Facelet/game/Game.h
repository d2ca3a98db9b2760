#pragma once
// What the doll's scene is about at the moment. All its parts read it; the hub writes it.
#include <string>

namespace Facelet {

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
  static inline GameState gameState = GameState::EditCharacter;
  static inline MenuState menuState = MenuState::Paint;
  static inline std::string editedBodyPart;  // "None" when the doll has nothing to react to
  static bool IsZoomed() { return gameState != GameState::EditCharacter; }
  static void CleanStaticVariables() {
    gameState = GameState::EditCharacter;
    menuState = MenuState::Paint;
    editedBodyPart.clear();
  }
};

// What is meant for a screen 2,048 pixels high, on this one: all feel the same to a finger.
float Pixels(float ofTallScreen);

// "Head", "Chest", "LeftArm", "RightArm" or "Legs": as the doll's poses call it.
const char* PoseName(GameState state);

// Below it there are fewer pieces to a face, and smaller skins.
bool HasLittleMemory();

}  // namespace Facelet
