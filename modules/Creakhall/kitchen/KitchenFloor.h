#pragma once
// What everything in the kitchen shares: its walls and floor, its sounds, and the slime that flies about.
#include <vector>

#include "engine/core/Event.h"
#include "toolkit/physics2d/B2D.h"
#include "toolkit/pictures/FlatPainter.h"

namespace Creakhall {

using engine::Color;
using engine::Vector2;
using Toolkit::B2D;

class KitchenThing;

enum class KitchenSound : size_t {
  Squeal,
  Giggle,
  Oof,
  Slap,
  Stick,
  Pop,
  Take,
  Gulp,
  Burp,
  Fizz,
  Bang,
  Lid,
  Shoot,
  Empty,
  Drawer,
  Pluck,
  Suck,
  Blow,
  Poke,
  Sing
};

inline constexpr Color kInk{0.17f, 0.14f, 0.25f, 1}, kWhite{1, 1, 1, 1}, kGold{1, 0.78f, 0.27f, 1},
    kTongue{1, 0.49f, 0.42f, 1}, kFoam{1, 1, 1, 0.7f};

// The ways of a polygon's corners and of an outline around a middle.
Vector2 WayAt(float radians);
// 0 to 1, as the part of the way that is left after a time.
float Ease(float rate, float seconds);
// White, with a pupil that looks some way: 0 to 1.
void PaintEye(Pictures::FlatPainter& painter, Vector2 middle, float radius, Vector2 look, float open = 1,
              float pupils = 1);

class KitchenFloor {
 public:
  using Sounds = engine::Delegate<void(KitchenSound, float)>;
  explicit KitchenFloor(Sounds sounds);
  ~KitchenFloor() { B2D::DestroyWorld(world_); }
  KitchenFloor(const KitchenFloor&) = delete;

  void SetRoom(const engine::Rect& room);  // as much as the screen shows
  const engine::Rect& Room() const { return room_; }
  Toolkit::WorldHandle World() const { return world_; }
  Toolkit::BodyHandle Anchor() const { return anchor_; }  // what holds the other end of a joint

  // All that lies about; each adds and removes itself.
  const std::vector<KitchenThing*>& Things() const { return things_; }
  void Add(KitchenThing& thing) { things_.push_back(&thing); }
  void Remove(KitchenThing& thing) { std::erase(things_, &thing); }
  // Throws away what is near, and sets off what can go off.
  void Blast(Vector2 at, const KitchenThing& source);

  // Higher by so many semitones.
  void Play(KitchenSound sound, float note = 0) const;
  void Splash(Vector2 at, const Color& color, int count, float speed);
  void Shake(float strength) { shake_ = std::max(shake_, strength); }
  float Shaking() const { return shake_; }

  void Tick(float seconds);
  void Paint(Pictures::FlatPainter& painter) const;

 private:
  struct Drop {
    Vector2 at, speed;
    Color color;
    float size, left;  // seconds
    bool lies = false;
  };
  Sounds sounds_;
  Toolkit::WorldHandle world_;
  Toolkit::BodyHandle walls_, anchor_;
  engine::Rect room_;
  std::vector<Drop> drops_;
  std::vector<KitchenThing*> things_;
  float shake_ = 0;
};

}  // namespace Creakhall
