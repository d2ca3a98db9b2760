#pragma once
// A blob: soft, loud, and glad to be thrown. Its kind says how it moves, its character how it looks.
#include "modules/Creakhall/kitchen/KitchenMonsterBody.h"
#include "modules/Creakhall/kitchen/KitchenToy.h"

namespace Creakhall {

enum class NodePersonality { Normal, Sad, SuperHappy, Thoughtful, Sleepy };
enum class BlobFaceState { Idle, Hit, Drag, Suction, Pulling, Spinning, Squeezed, Grabbed, Singing };

class KitchenNodeMonster final : public KitchenThing {
 public:
  struct Looks {
    NodeShapeEnum nodeShape = NodeShapeEnum::Sphere;
    NodePersonality nodePersonality = NodePersonality::Normal;
    Color color;
    int eyes = 2, horns = 2;
  };
  KitchenNodeMonster(KitchenFloor& floor, const Looks& looks, Vector2 at, int note);

  NodeShapeEnum Shape() const { return looks_.nodeShape; }
  void ChangeShape(NodeShapeEnum shape, const Color& color);
  // It wobbles for so long before. While it waits for one change, it hears of no other.
  void ChangeShapeTo(NodeShapeEnum shape, float timer);
  float Radius() const override { return radius_ * Size(); }
  const Color& GetColor() const override { return color_; }

  void OnPress(int finger, Vector2 at) override;
  void OnLift(int finger, bool tapped) override;
  bool TakeDoubleTap() { return std::exchange(wantsFreedom_, false); }
  bool IsSticky() const { return sticky_ > 0 && !IsHeld(); }  // it was just let go of
  void BecomeDry() { sticky_ = 0; }

  // What acts on it until the next frame.
  void Press(const KitchenMonsterBody::Side& side) { sides_.push_back(side); }
  void ReachFor(Vector2 point) {
    reachTo_ = point;
    isReaching_ = true;
  }
  void PullBy(float strength) { pulled_ = strength; }

  void LookAt(Vector2 point, float seconds) {
    lookAt_ = point;
    lookFor_ = seconds;
  }
  void BeHappy(float seconds) { happy_ = seconds; }
  void Say(KitchenSound sound, float note = 0);
  void Hop();
  void Sing(float note);

  // It chews for a second, and becomes like what it ate.
  bool CanEat(const KitchenToy& toy) const;
  void Eat(KitchenToy& toy);
  void WantToEat(Vector2 point) {
    ReachFor(point);
    isHungry_ = true;
  }

  void OnSuction() override;
  void OnSpit() override;

  void Tick(float seconds) override;
  void PaintArm(Pictures::FlatPainter& painter) const;
  void Paint(Pictures::FlatPainter& painter) const override;
  BlobFaceState State() const;

 private:
  struct Face {  // shares of what is usual
    float eyes = 1, pupils = 1, mouth = 0.3f, width = 1;
  };
  void OnImpact(Vector2 change) override;
  void StickToWall(Vector2 change);
  void Move(float seconds);
  void Digest(float seconds);
  void BecomeLike(ToyShapeEnum eaten, NodeShapeEnum shape, const Color& color);
  Vector2 Mouth() const;
  void MoveSkin(float seconds);
  void MoveFace(float seconds);
  Face WantedFace() const;
  void RunShapeTimer(float seconds);
  void PaintSkin(Pictures::FlatPainter& painter) const;
  void PaintHorns(Pictures::FlatPainter& painter) const;
  void PaintEyes(Pictures::FlatPainter& painter) const;
  void PaintMouth(Pictures::FlatPainter& painter) const;

  Looks looks_;
  Color color_;  // on its way to that of its looks
  NodeShapeEnum nextShape_ = NodeShapeEnum::None;
  float _changeShapeTimer = -1;
  static inline int changes_ = 0;  // each is heard a note higher than the one before
  KitchenToy* meal_ = nullptr;
  Vector2 mealFrom_;
  float mealTime_ = 0, full_ = 0;
  Toolkit::FixtureHandle fixture_;
  KitchenMonsterBody skin_;
  std::vector<KitchenMonsterBody::Side> sides_;
  Face face_;
  Vector2 look_, lookAt_, reachTo_;
  int note_;
  float radius_ = 0, time_ = 0, blink_ = 2, idle_ = 3, lookFor_ = 0;
  float hit_ = 0, happy_ = 0, dizzy_ = 0, spinning_ = 0, pulled_ = 0, reach_ = 0;
  float sticky_ = 0, onWall_ = 0, quiet_ = 0, sinceLift_ = 1, scared_ = 0, singing_ = 0;
  bool isReaching_ = false, isHungry_ = false, wantsFreedom_ = false;
};

}  // namespace Creakhall
