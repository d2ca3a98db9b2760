#pragma once
// Pieces of faces that act: each has its shapes at rest, and what six looks change of them.
#include <map>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"
#include "toolkit/pictures/faces/FaceShape.h"

namespace Pictures {

// A look: the numbers of each shape, and of the whole.
struct FaceLook {
  std::vector<FaceNumbers> shapes;
  FaceNumbers whole;
  float tilt = 0;  // the end towards the nose rises
};
FaceLook Mix(const FaceLook& from, const FaceLook& to, float share);

struct FacePiece {
  std::string name;
  std::vector<FaceShape> shapes;  // the farthest first
  FaceLook rest;
  std::map<std::string, FaceLook> looks;  // "Happy" and others
};

class FaceSheet : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("parts", parts); }
  void OnLoaded() override;
  const FacePiece* Find(const std::string& name) const;
  const std::vector<FacePiece>& Pieces() const { return pieces_; }

 private:
  struct Text {
    std::string name;
    std::vector<std::string> shapes;
    std::map<std::string, std::string> looks;
    void Fields(engine::FieldVisitor& f);
  };
  FacePiece Read(const Text& text, const Text* all) const;
  std::vector<Text> parts;  // what "All" says holds for each that has the shapes
  std::vector<FacePiece> pieces_;
};

}  // namespace Pictures
