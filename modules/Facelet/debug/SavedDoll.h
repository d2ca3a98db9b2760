#pragma once
// For developers: a doll that was made in play is kept, to come back as one of the ready-made characters. Its
// face goes to the preferences and, written as in StartCharacters.asset, to a text file; its skins become
// pictures.
#include <string>

#include "modules/Facelet/paint/FaceStampPaint.h"

namespace Facelet {

struct SavedDoll {
  static constexpr const char* kFaceParts = "facelet_num_faceparts";
  static std::string Key(int facePart, const char* what);
  static std::string File(const std::string& name);  // its path
};

// While it is enabled, the part that was worked on is saved when the view leaves it.
class SaveCharacter : public engine::Component {
 public:
  void Save(const std::string& part) const;  // "Head", "Body", "ArmL", "ArmR" or "Legs"

 private:
  void SaveFaceParts() const;
  void SaveTextures(const std::string& part) const;
};

// While it is enabled, the doll comes out of its box as it was saved.
class LoadCharacter : public engine::Component {
 public:
  void Load(const FacePieces& pieces) const;

 private:
  void LoadFaceParts(const FacePieces& pieces) const;
  void LoadTextures() const;
};

}  // namespace Facelet
