#pragma once
// What a food shows when it is cut across, ready to be drawn into any outline: stripes, seeds, the rind, and
// of a roll its sheets and fillings.
#include "modules/Rollmira/food/FoodInstance.h"

namespace Rollmira {

class FoodSection {
 public:
  struct Matter {
    engine::Color32 color, cooked;  // as it is now, and when it is done
  };
  // Between two matters, drawn into an outline.
  struct Line {
    std::vector<engine::Vector2> points;
    int inside = 0, outside = -1;  // of `matters`
    float depth = 0;               // 0 at the skin, 1 in the middle
  };
  explicit FoodSection(const FoodInstance& food);
  // Its first line is the outline itself, which must be seen whole from its middle.
  std::vector<Line> DrawInto(const std::vector<engine::Vector2>& outline) const;

  std::vector<Matter> matters;  // the first is right below the skin

 private:
  using Vector2 = engine::Vector2;
  static constexpr int kWays = 64;
  using Reach = std::array<float, kWays>;  // how far it goes to each side
  struct Wall {
    std::vector<std::pair<Vector2, Vector2>> pieces;
    int front = 0, back = 0;
    float depth = 0;
    bool isOpen = false;  // it ends at the skin, where the food was cut before
    Vector2 Middle() const;
  };
  // Around the middle, or somewhere beside it.
  struct Ring {
    Reach reach;
    int inside, outside;
    float depth;
  };
  struct Spot {
    std::vector<Vector2> points;  // shares of the way to the skin
    int inside;
    float depth, size;
  };
  static std::vector<Wall> CutAcross(const engine::Mesh& mesh);
  static std::vector<Wall> InOnePieceEach(const Wall& wall);
  static int ReachOf(const Wall& wall, Vector2 middle, Reach& reach);
  static void Smooth(Reach& reach);
  static float At(const Reach& reach, Vector2 way);
  void AddRing(const Wall& wall, Vector2 middle);
  void AddSpot(const Wall& wall, Vector2 middle);
  int MatterOf(const FoodInstance& food, int matter, float depth);
  Reach skin_{};
  std::vector<Ring> rings_;  // the outer one first
  std::vector<Spot> spots_;  // the larger one first
};

}  // namespace Rollmira
