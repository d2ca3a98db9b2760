#pragma once
// A blob: soft, loud, and fond of company. It reaches for what is near while a finger carries one of them,
// and holds on to it once that finger lets go. Its kind says how it moves, its character how it looks.
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterAnimator.h"
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterBody.h"
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterDrag.h"
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterLookAt.h"
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterTentacle.h"
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterVoice.h"
#include "modules/Creakhall/kitchen/toys/KitchenToy.h"
#include "modules/Creakhall/kitchen/vacuum/ISuctionable.h"

namespace Creakhall {

class KitchenNodeMonsterManager;

struct KitchenNodeMonsterGroup {
  std::vector<engine::Ref<KitchenNodeMonster>> monsterNodes;
  float liftingWeight = 0;
  const KitchenNodeMonster* highlightedNodeID = nullptr;
  void Add(KitchenNodeMonster& node);
  void Remove(KitchenNodeMonster& node) { std::erase(monsterNodes, &node); }
  bool Contains(const KitchenNodeMonster& node) const;
  bool HasTouch() const;
  bool ShouldHaveHighlight(const KitchenNodeMonster& node) const {
    return monsterNodes.size() == 1 || highlightedNodeID == &node;
  }
};

// Turns a blob into another kind, by that kind's template.
class KitchenNodeMonsterShapeChanger : public MonsterSubComponent<KitchenNodeMonster> {
 public:
  void Tick() override;
  // It wobbles for so many seconds before. Below 0: until somebody asks for a time.
  void ChangeShapeTo(const engine::Ref<KitchenNodeMonster>& kind, float timer);
  void ChangeShape(const KitchenNodeMonster& kind);
  void ForceShapeChange();

 private:
  engine::Ref<KitchenNodeMonster> nodeTypeInfoTarget_;
  float changeShapeTimer_ = -1;
  static inline Toolkit::PerVisit<int> notePitch_{
      0};  // each change is heard a note higher than the one before
};

class KitchenNodeMonster : public Monster,
                           public Toolkit::IInterestedInTouch,
                           public Toolkit::IDraggable,
                           public Toolkit::IDraggableExtraControl,
                           public ISuctionable,
                           public engine::IContact2DHandler {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using ObjectDragger = Toolkit::ObjectDragger;
  static constexpr uint32_t kDraggable = 1u << 12;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void LateSetup() override;
  void Tick() override;
  void OnEnable() override;

  bool IsInterestedInTouch(const Toolkit::STTouch& touch) override;
  void OnDragStart(const Vector3& dragPosition, ObjectDragger& dragger) override;
  void OnDragUpdate(const Vector3&, ObjectDragger& itsDragger) override { dragger.OnDragUpdate(itsDragger); }
  void OnDragEnd(const Vector3& dragPosition, ObjectDragger& dragger) override;
  Vector3 LimitDraggerPosition(const Vector3& dragPosition) override;
  void Suction(const Vector3& position, const Vector3& direction) override;
  void OnContactBegin(const engine::Contact2D& collision) override;

  bool HasTouch() const;  // itself, or what hangs on its arms
  void ConnectNodeToToy(KitchenToy& toy, bool animate);
  void DoubleTap();  // lets go of everything
  void ResetAtPosition(const Vector3& position, bool atBigMonster);
  void DisablePhysics();
  void EnablePhysics();
  void OnGrabStart(KitchenToy& toy);
  void OnGrabUpdate(KitchenToy& toy);
  void OnGrabEnd(KitchenToy& toy);
  void OnShapeChange();
  void SetGravityScale(float scale);  // what hangs on it changes that
  void SetGroup(const std::shared_ptr<KitchenNodeMonsterGroup>& itsGroup);

  KitchenMonsterTentacle& GetTentacle() const { return *activeTentacle_; }
  KitchenToy& GetToy() const { return *toy_; }
  engine::Rigidbody2D& Body() const { return *rigidbody_; }
  engine::TargetJoint2D& DragJoint() const { return *dragJoint_; }
  KitchenNodeMonsterManager& Manager() const { return *nodesManager_; }
  bool IsAtBigMonster() const { return isAtBigMonster_; }
  bool IsPhysicsOn() const { return rigidbody_->Simulated(); }
  void AddTentacle();  // there is always one free arm

  NodeShapeEnum nodeShape = NodeShapeEnum::Sphere;
  NodePersonality nodePersonality = NodePersonality::Normal;
  bool hasLineEyes = false, isOneEyed = false, isMouthless = false;
  engine::Color color{1, 1, 1, 1}, lightColor{1, 1, 1, 1};
  engine::Curve liftingWeightCurve{"0:1"}, beadingCurve{"-1:0 0:0 0.3:1 1:0"};
  float beadedFactor = 0;  // how flat a heavy one lies after it has landed

  KitchenMonsterBody body;
  KitchenMonsterVoice voice;
  KitchenMonsterLookAt lookAt;
  KitchenMonsterDrag dragger;
  KitchenMonsterSticker sticker;
  KitchenMonsterRenderer monsterRenderer;
  KitchenNodeMonsterShapeChanger shapeChanger;
  KitchenMonsterAnimator faceAnimator;

  std::shared_ptr<KitchenNodeMonsterGroup> group;
  std::vector<engine::Ref<KitchenMonsterTentacle>> tentacles;

 private:
  bool ShouldUpdateGrabInfo() const;
  bool IsValidToy(const KitchenToy* toy) const;
  bool IsTouchingToy(const KitchenToy& toy) const;
  KitchenToy* FindToy() const;
  void ReachForToys();
  void EndSuction();
  void Pull();
  void LetGoOfPull();
  void Bead();
  void ShowShadow();
  void PlayImpact(const engine::Contact2D& collision) const;
  void Splat(const engine::Contact2D& collision) const;
  float Note(int extra) const;

  std::vector<KitchenMonsterSubComponent*> monsterSubcomponents_;
  engine::Ref<engine::Rigidbody2D> rigidbody_;
  engine::Ref<engine::TargetJoint2D> dragJoint_;
  engine::Ref<KitchenToy> toy_;
  engine::Ref<KitchenNodeMonsterManager> nodesManager_;
  Toolkit::Shadow* shadow_ = nullptr;
  engine::Ref<KitchenMonsterTentacle> activeTentacle_, pulledTentacle_;
  engine::Ref<KitchenToy> targetToy_;
  engine::Curve velocityToSound{"0:0 1:0 4:0.3 20:1"};
  Vector2 velocityToSoundThresholds{7, 15};
  bool toyHasTouch_ = false, isSuctioning_ = false, isAtBigMonster_ = false;
  float tentacleOffset_ = 0, pullingTime_ = 0, suctionDuration_ = 1, originalGravityScale_ = 1,
        beadingAnimationLerp_ = -1;
  SuctionInfo suctionInfo_;
  PulledInfo pulledInfo_;
  int nodeNoteID_ = 0;  // semitones
  static inline Toolkit::PerVisit<int> nodeId_{-1};
};

}  // namespace Creakhall
