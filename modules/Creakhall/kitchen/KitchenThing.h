#pragma once
// Whatever a finger can take hold of in the kitchen, and what of it lies about: one body that is dragged,
// thrown and pulled at by as many fingers as like to.
#include "modules/Creakhall/kitchen/KitchenFloor.h"

namespace Creakhall {

class Touchable {
 public:
  virtual ~Touchable() = default;
  virtual float DistanceTo(Vector2 point) const = 0;  // below 0 inside
  virtual void OnPress(int finger, Vector2 at) = 0;
  virtual void OnMove(int /*finger*/, Vector2 /*at*/) {}
  virtual void OnLift(int finger, bool tapped) = 0;

 protected:
  static constexpr float kNowhere = 1e6f;
};

class KitchenThing : public Touchable {
 public:
  explicit KitchenThing(KitchenFloor& floor) : floor_(floor) { floor.Add(*this); }
  ~KitchenThing() override {
    floor_.Remove(*this);
    B2D::DestroyBody(body_);
  }
  KitchenThing(const KitchenThing&) = delete;

  Toolkit::BodyHandle Body() const { return body_; }
  Vector2 At() const { return B2D::GetPosition(body_); }
  Vector2 Velocity() const { return B2D::GetLinearVelocity(body_); }
  void AddVelocity(Vector2 change);
  void MoveTo(Vector2 at, float angle = 0);

  // It lies about, is carried through a hose or a belly, or waits in a box.
  enum class Place { Here, Carried, Away };
  bool IsThere() const { return place_ == Place::Here; }
  bool IsSeen() const { return place_ != Place::Away; }
  void Appear(Vector2 at, Vector2 velocity);
  void BeCarried(Vector2 at, float angle, float size);
  void Vanish() { Leave(Place::Away); }
  float Size() const { return size_; }  // a share of the usual; it grows back when it is there

  bool IsHeld() const { return !holds_.empty(); }
  virtual float Radius() const = 0;
  virtual const Color& GetColor() const = 0;

  float DistanceTo(Vector2 point) const override;
  void OnPress(int finger, Vector2 at) override;
  void OnMove(int finger, Vector2 at) override;
  void OnLift(int finger, bool tapped) override;

  virtual void OnSuction() {}    // a hose has it
  virtual void OnSpit() {}       // and gives it back
  virtual void OnToyImpact() {}  // something went off beside it
  void Fly(float seconds);       // about the room, like a rocket
  bool IsFlying() const { return flight_ > 0; }

  void AfterStep(float seconds);  // tells of impacts
  virtual void Tick(float seconds);
  virtual void Paint(Pictures::FlatPainter& painter) const = 0;

 protected:
  struct Hold {
    int finger;
    Vector2 at;
    float distance;  // from the middle when it took hold
    Toolkit::JointHandle joint;
  };
  virtual void OnImpact(Vector2 /*change of velocity*/) {}
  void LetGo();  // of all fingers

  KitchenFloor& floor_;
  Toolkit::BodyHandle body_;
  std::vector<Hold> holds_;

 private:
  void Leave(Place place);
  Vector2 velocity_, course_;
  float flight_ = 0, size_ = 1;
  Place place_ = Place::Here;
};

}  // namespace Creakhall
