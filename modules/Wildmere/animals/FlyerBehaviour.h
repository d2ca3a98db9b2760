#pragma once
// Birds: they fly about, land on a free perch of a tree, peck there, and fly on.
#include "modules/Wildmere/animals/AnimalBehaviour.h"
#include "modules/Wildmere/plants/TreeController.h"

namespace Wildmere {

class FlyerBehaviour final : public AnimalBehaviour, public Percher {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnDestroy() override { LeaveTree(); }
  void FlyOffTree() override;

 protected:
  void Begin() override;
  void Run() override;
  void ShowMotion() override;

 private:
  enum class FlyingState { FLYING, FLYING_IN, PECKING };
  void FlyToNearestTree();
  void FlyAround();
  void LeaveTree();
  void Fly();
  void Land();
  void Peck();
  Vector3 Perch() const { return targetTree_->BirdPlacement(perch_); }
  engine::Vector2 m_FlyingHeightInterval{4, 6}, m_PeckInterval{0.6f, 2.5f}, m_GlideInterval{2, 5};
  float m_FlyToTreeProbability = 0.6f;
  std::vector<std::string> m_PeckAnimations{"Peck"};
  FlyingState flyingState_ = FlyingState::FLYING;
  TreeObjectInstance* targetTree_ = nullptr;
  int perch_ = -1;
  float flyingHeight_ = 4, timer_ = 0, perchTime_ = 0, stay_ = 5;
};

}  // namespace Wildmere
