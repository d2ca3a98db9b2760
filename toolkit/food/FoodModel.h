#pragma once
// A food as it is made from its text: plain lists, so that the packer can work on many at once.
#include <string>
#include <vector>

#include "engine/render/Mesh.h"
#include "toolkit/food/FoodText.h"

namespace Toolkit {

struct FoodColors {
  using Color32 = engine::Color32;
  // `cooked` is nothing where heat browns by itself.
  struct Matter {
    Color32 color, inner, cooked{0, 0, 0, 0};
    float from = 0;  // the depth where it begins
  };
  struct Skin {
    Color32 color, cooked{0, 0, 0, 0};
  };
  std::vector<Matter> matters;
  std::vector<Skin> skins;
  std::vector<Color32> loose;
  float deepest = 0.3f, crust = 0.07f;  // the depth at the end of a column, and how deep it browns
  int grained = -1;                     // the matter with grain
  Color32 grain;
  engine::Vector2 grainSize, pictureSizes[2];  // of one grain; of what the pictures are stretched over
};

struct FoodModel {
  engine::MeshLists mesh;  // what is seen, and hidden walls
  FoodColors colors;
  engine::Bounds whole;  // of what is seen, or of the picture of its grain
  engine::Color32 boiled;
  std::vector<std::vector<engine::Vector2>> outlines;  // on the food's middle plane

  void Write(engine::ByteWriter& out) const;
  void Read(engine::ByteReader& in);
};

// Throws std::runtime_error with what is wrong.
FoodModel MakeFood(const FoodText& text);

}  // namespace Toolkit
