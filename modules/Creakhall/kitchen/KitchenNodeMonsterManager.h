#pragma once
// All blobs, and which of them stick together. Two that are let go of side by side, or thrown at each other,
// stick; pulled apart for long enough, or tapped twice, they let go.
#include <memory>

#include "modules/Creakhall/kitchen/KitchenNodeMonster.h"

namespace Creakhall {

class KitchenNodeMonsterManager {
 public:
  explicit KitchenNodeMonsterManager(KitchenFloor& floor) : floor_(floor) {}
  KitchenNodeMonster& Add(const KitchenNodeMonster::Looks& looks, Vector2 at);
  const std::vector<std::unique_ptr<KitchenNodeMonster>>& Nodes() const { return nodes_; }

  void Combine(KitchenNodeMonster& a, KitchenNodeMonster& b);
  void Release(const KitchenNodeMonster& node);  // from all others
  bool AreJoined(const KitchenNodeMonster& a, const KitchenNodeMonster& b) const;

  using Toys = std::vector<std::unique_ptr<KitchenToy>>;
  void Tick(float seconds, const Toys& toys = {});
  void Listen() {
    untilSong_ = 9;
    verse_ = 0;
  }  // somebody plays with them: no songs now
  void Paint(Pictures::FlatPainter& painter) const;

 private:
  struct Joint {
    KitchenNodeMonster *a, *b;
    Toolkit::JointHandle joint;
    float length, pulledTime = 0;
  };
  void Meet(KitchenNodeMonster& a, KitchenNodeMonster& b);
  void Meet(KitchenNodeMonster& node, KitchenToy& toy, float seconds);
  bool IsTorn(Joint& joint, float seconds);
  void Part(const Joint& joint);
  KitchenFloor& floor_;
  std::vector<std::unique_ptr<KitchenNodeMonster>> nodes_;
  void SingTogether(float seconds);
  std::vector<Joint> joints_;
  float untilSong_ = 12;
  size_t verse_ = 0;  // notes sung of this song
};

}  // namespace Creakhall
