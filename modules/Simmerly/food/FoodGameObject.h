#pragma once
// A piece of food as a body among others. It keeps its kind's picture as its frame, however it is cut.
#include "modules/Simmerly/food/FoodInstance.h"
#include "toolkit/physics2d/B2D.h"
#include "toolkit/registry/MultiBehaviour.h"

namespace engine {
class Mesh;
class MeshRenderer;
class SpriteRenderer;
}  // namespace engine

namespace Simmerly {

using Triangles = std::vector<engine::Vector2>;  // three corners each

class FoodGameObject : public Toolkit::MultiBehaviour<FoodGameObject> {
 public:
  static constexpr int kTable = 2;           // category of what hands reach through
  static constexpr float kSmallest = 0.09f;  // area: fingers can't hold smaller pieces
  static engine::Ref<FoodGameObject> Create(const FoodInstance& instance, const Triangles& triangles,
                                            engine::Vector2 position, float angle = 0);
  void OnFrame() override;
  void OnDestroy() override { Toolkit::B2D::DestroyBody(body_); }

  bool IsOnTable() const { return state_ == State::Lying; }  // and may be taken
  bool IsStored() const { return state_ == State::Stored; }  // behind a door, from where it may be taken
  bool Dragging() const { return state_ == State::Held; }
  bool Covers(engine::Vector2 at) const;
  engine::Vector2 GetCenterInWorld() const { return Owner().TransformPoint(center_).XY(); }
  float HullArea() const { return area_; }

  void TakeTouch(engine::Vector2 finger);
  void MoveTouch(engine::Vector2 finger);
  void ReleaseTouch();

  // Along the line of a stroke: the new piece. None when the stroke misses it, or a piece would be too small.
  engine::Ref<FoodGameObject> Cut(engine::Vector2 from, engine::Vector2 to);
  void Push(engine::Vector2 speed);
  void Lift(float way);
  void AddSplat(const engine::Ref<engine::Sprite>& picture, const engine::Color& color);
  void FlyInto(engine::Vector2 place);  // and be gone
  void Store(engine::Vector2 place);
  void FallDown();  // through everything, out of the scene

  FoodInstance Instance;

 private:
  enum class State { Lying, Held, Stored, Flying, Falling } state_ = State::Lying;
  void TouchTable(bool touches);
  void SetShape(const Triangles& triangles);
  void ShowShape();
  engine::Ref<engine::MeshRenderer> MakeLayer(const char* name);
  void Draw();
  void Fly();
  void ShareSplats(FoodGameObject& other);

  Toolkit::BodyHandle body_;
  Toolkit::FixtureRun fixtures_;
  Toolkit::JointHandle joint_;
  Triangles triangles_;
  engine::Vector2 center_, goal_;
  float area_ = 0;
  engine::Ref<engine::Mesh> mesh_;
  engine::Ref<engine::MeshRenderer> front_, back_;
  std::vector<engine::Ref<engine::SpriteRenderer>> splats_;
};

}  // namespace Simmerly
