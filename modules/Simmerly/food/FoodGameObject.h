#pragma once
// A food as it is seen in the kitchen. Its body places it, or, while it floats or is eaten, a place of its
// own.
#include "modules/Simmerly/food/FoodBody.h"
#include "modules/Simmerly/food/FoodDrag.h"
#include "modules/Simmerly/food/FoodView.h"
#include "toolkit/registry/MultiBehaviour.h"

namespace Simmerly {

class FoodShadow;

class FoodGameObject : public Toolkit::MultiBehaviour<FoodGameObject> {
 public:
  static constexpr float kSmallest = 0.055f;  // area: fingers can't hold smaller pieces
  // Quick: its body places it from the start.
  static engine::Ref<FoodGameObject> Create(const engine::Ref<FoodInstance>& food, engine::Vector2 position,
                                            float degrees = 0, float scale = 1, bool quickInit = true);
  void OnFrame() override;
  void OnStep() override;

  FoodBody& Body() const { return *body; }
  FoodDrag& Drag() const { return *drag; }
  engine::Vector2 Center() const;  // of its body
  engine::Vector2 GetCenterInWorld() const {
    return Owner().TransformPoint(Instance->Center()).XY();
  }                                // as seen
  engine::Vector2 Middle() const;  // of all that is seen of it, where its body is
  void PutAt(engine::Vector2 place);
  void GrowFrom(float scale) { attachScale_ = scale / scale_; }  // it is seen as small at first
  bool IsFree() const;                                           // it touches no other food
  bool FindRoom();    // beside the food that pushes it; false where all is full
  void KeepInRoom();  // deep in a wall, that would push it out at its far side
  void TakeRoom();    // what lies there may have to go
  // --- Its outline, with what is seen hanging on it
  bool Covers(engine::Vector2 at) const;
  float DistanceTo(engine::Vector2 at) const;                  // 0 within
  bool IsMet(engine::Vector2 from, engine::Vector2 to) const;  // by a straight way
  engine::Vector2 GripFor(engine::Vector2 finger) const;       // where a finger on it or beside it holds it
  engine::Vector2 ToFood(engine::Vector2 world) const { return Owner().InverseTransformPoint(world).XY(); }
  float HullArea() const { return Instance->HullArea; }
  float Scale() const { return scale_; }
  bool Dragging() const { return drag && drag->Dragging(); }  // also while it is taken away
  void ReleaseTouch() {
    if (Dragging()) drag->ReleaseTouch();
  }

  // --- Away from its body: over the tray or the shelf
  void StartFloat();
  void FloatTo(engine::Vector2 place) {  // its middle
    floatPosTarget_ = place - (GetCenterInWorld() - Owner().Position().XY());
  }
  void StopFloat();
  void Freeze();                         // floats for good
  void Shrink(engine::Vector2 towards);  // into a tool
  bool IsFloating() const { return floating_; }

  // --- Its ends
  bool Eatable() const { return !destroying_ && !eating_; }
  float EatUp(engine::Vector2 mouth);  // the seconds that it takes
  void FallDown();                     // through everything, out of the scene
  bool CheckValidObject();             // falls when it is too small, or nothing to eat; true then

  // --- Cuts
  // Along the line of a stroke. Of what is joined, it takes the first piece that it divides: the one that it
  // meets, or else a neighbour, and theirs. That is cut: the new piece, or none when the stroke misses it, or a
  // piece would be too small. A finger goes on to hold the piece below it.
  engine::Ref<FoodGameObject> Cut(engine::Vector2 from, engine::Vector2 to);
  // Leaves and bones aren't cut but torn off: whether it takes any.
  bool DetachAll(engine::Vector2 from, engine::Vector2 to);

  // --- Joining
  engine::Event<> OnPinch;  // something was torn off, or it was
  bool IsAttachable() const;
  void StartAttach();  // it swells until one of the next two
  void ConfirmAttach();
  void CancelAttach(bool withSoundFx);
  bool IsAttaching() const { return attaching_; }
  // A food of its own, where its piece was until now.
  engine::Ref<FoodGameObject> Separate(const engine::Ref<FoodInstance>& piece, const engine::Matrix4& place);
  void ShowShape();               // after it has changed
  engine::Matrix4 Place() const;  // of its body
  engine::Ref<FoodInstance> InstanceAt(engine::Vector2 world) const;

  engine::Vector2 Velocity() const { return body->Velocity(); }
  void SetVelocity(engine::Vector2 speed) { body->SetVelocity(speed); }
  void Push(engine::Vector2 speed) { SetVelocity(Velocity() + speed); }
  void Shift(engine::Vector2 way);
  void PushBodyAtPoint(engine::Vector2 point, engine::Vector2 force);
  void Squash(float amount) { view_->Squash(amount); }
  void SelectPop();
  void SetOrder(int order);

  engine::Ref<FoodInstance> Instance;
  float zPosition = 0;               // its depth: below 0 is nearer; tools set it
  float physicsFactor = 1;           // 1: its body places it, 0: its own place
  engine::Vector2 tilt;              // degrees, by the way to which it leans; tools set it
  engine::Color medium{1, 1, 1, 0};  // what it lies in, seen over it
  float floor = -10000;              // below it can't be seen
  double lastCollisionSound = 0, startTime = 0;

 private:
  template <class F>
  void ForEachSeen(const F& f) const {
    Instance->ForEachPiece([&](FoodInstance& piece) {
      if (!piece.OriginBlueprint->InnerTrash || Instance->Sliced) f(piece);
    });
  }
  FoodInstance* PieceAt(engine::Vector2 at) const;
  FoodInstance* Nearest(engine::Vector2 at, float* distance = nullptr) const;  // in its frame
  FoodInstance* FirstMet(engine::Vector2 from, engine::Vector2 to) const;
  FoodInstance* FirstDivided(engine::Vector2 from, engine::Vector2 to) const;
  void Follow();
  void Float();
  void ReturnIntoTool();
  void Eat();
  void Smoke();
  void SetRenderScale(float scale) { renderScale_ = scale; }
  engine::Routine Pop();

  engine::Ref<FoodBody> body;
  engine::Ref<FoodDrag> drag;
  engine::Ref<FoodView> view_;
  engine::Ref<FoodShadow> shadow;
  engine::Vector2 floatPos_, floatPosTarget_, eatPos_, eatStartPos_;
  float scale_ = 1, renderScale_ = 1, eatTime_ = 0, floatRot_ = 0, lift_ = 0, fallWeight_ = 0;
  int untilSensor_ = 0;
  bool floating_ = false, falling_ = false, eating_ = false, destroying_ = false, frozen_ = false,
       shrinking_ = false, attaching_ = false;
  float attachScale_ = 1;
};

}  // namespace Simmerly
