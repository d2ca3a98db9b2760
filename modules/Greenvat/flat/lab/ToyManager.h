#pragma once
// What lies on the floor to play with: mushrooms that burst under a foot and throw up who trod on them,
// flowers that plants put on, and a potato for a ball.
#include <optional>

#include "modules/Greenvat/flat/character/CharacterPlant.h"

namespace Greenvat::Flat {

class PotatoBall {
 public:
  PotatoBall(const Surroundings& around, engine::Vector2 at) : around_(around), at_(at), floorY_(at.y) {}
  bool Contains(engine::Vector2 point) const {
    return Distance(point, at_ + engine::Vector2(0, kRadius)) < kRadius * 1.9f;
  }
  void Grab(engine::Vector2 finger);
  void Drag(engine::Vector2 finger) { finger_ = finger; }
  void Release() { finger_.reset(); }
  bool IsHeld() const { return finger_.has_value(); }
  engine::Vector2 Position() const { return at_; }
  float FloorY() const { return floorY_; }
  void Tick(float seconds, const std::vector<CharacterPlant*>& plants);
  void PaintShadow(PlantPainter& painter) const;
  void Paint(PlantPainter& painter) const;

 private:
  static constexpr float kRadius = 0.46f;
  void Fly(float seconds);
  void Bump(float speed);
  void Meet(CharacterPlant& plant);
  const Surroundings around_;
  engine::Vector2 at_, speed_;  // of its lowest point
  std::optional<engine::Vector2> finger_;
  float floorY_, turn_ = 0, squash_ = 0, squashSpeed_ = 0, sinceSound_ = 0, sinceKick_ = 0;
  int volley_ = 0;  // plant hits since it last touched the floor
};

class ToyManager {
 public:
  enum class Size { Small, Medium, Large };
  explicit ToyManager(const Surroundings& around);

  void OnCharacterFootstep(engine::Vector2 at, CharacterPlant& plant);
  void AddToyFromWetness(engine::Vector2 at);
  std::optional<engine::Vector2> GetClosestToy(engine::Vector2 at, float within) const;
  PotatoBall& Ball() { return ball_; }
  void Tick(float seconds, const std::vector<CharacterPlant*>& plants);
  // Those that lie on this part of the floor; the nearer ones are painted later.
  void Paint(PlantPainter& painter, float far, float near) const;
  void PaintInAir(PlantPainter& painter) const;

 private:
  struct MushroomInfo {
    engine::Vector2 at;
    Size size = Size::Small;
    float grown = 1;
  };
  struct FlowerInfo {
    engine::Vector2 at;
    int look = 0;
    float grown = 1;
  };
  struct AttachingFlower {
    CharacterPlant* plant = nullptr;
    engine::Vector2 from;
    int look = 0;
    float time = 0;
  };
  bool CanSpawnAt(engine::Vector2 at) const;
  engine::Vector2 GetRandomPosition() const;
  void ExplosionBoost(const MushroomInfo& mushroom, CharacterPlant& plant);
  void PaintMushroom(PlantPainter& painter, const MushroomInfo& mushroom) const;

  // They stay where they are while the app runs.
  static inline std::vector<MushroomInfo> mushrooms_;
  static inline std::vector<FlowerInfo> flowers_;
  const Surroundings around_;
  PotatoBall ball_;
  std::vector<AttachingFlower> attaching_;
  std::optional<engine::Vector2> nextToy_;
  float nextToyDelay_ = 0, time_ = 0;
};

}  // namespace Greenvat::Flat
