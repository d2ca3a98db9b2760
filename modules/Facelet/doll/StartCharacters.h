#pragma once
// Ready-made characters: the paint, the stamps and the face that make one out of a blank doll.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Texture.h"
#include "engine/scene/Asset.h"
#include "engine/scene/SceneObject.h"

namespace Facelet {

class BodyPart;
class FacePieces;

// A piece of a face, and where on the head.
struct FacePlace {
  std::string name;  // "Eye_7"
  engine::Vector2 at;
  bool flipped = false;
  void Fields(engine::FieldVisitor& f) { f("name", name), f("at", at), f("flipped", flipped); }
};
struct PaintBand {
  std::string part;
  float from = 0, to = 1;  // shares of it, from its lower end
  engine::Color color;
  void Fields(engine::FieldVisitor& f) { f("part", part), f("from", from), f("to", to), f("color", color); }
};
struct StampPlace {
  std::string part;
  engine::Ref<engine::Texture> picture;
  engine::Vector2 at;
  float size = 0.5f;
  engine::Color color;
  void Fields(engine::FieldVisitor& f) {
    f("part", part), f("picture", picture), f("at", at), f("size", size), f("color", color);
  }
};

struct StartCharacter {
  int id = 0;
  std::vector<FacePlace> face;
  std::vector<PaintBand> paint;
  std::vector<StampPlace> stamps;
  void Fields(engine::FieldVisitor& f) {
    f("id", id), f("face", face), f("paint", paint), f("stamps", stamps);
  }
};

class StartCharacters : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("friends", friends), f("characters", characters), f("christmasCharacters", christmasCharacters);
  }
  void OnLoaded() override;
  engine::Ref<StartCharacters> friends;  // another table, whose characters belong to this one, too
  std::vector<StartCharacter> characters, christmasCharacters;  // by their ids
};

void GiveFace(BodyPart& head, const std::vector<FacePlace>& face, const FacePieces& pieces);
void GiveFace(const engine::SceneObject& doll, const std::vector<FacePlace>& face, const FacePieces& pieces);
void Undress(const engine::SceneObject& doll);
void Colour(const engine::SceneObject& doll, const StartCharacter& character);  // all but its face
void Dress(const engine::SceneObject& doll, const StartCharacter& character, const FacePieces& pieces);

}  // namespace Facelet
