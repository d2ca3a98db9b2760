/*
 * Keeps the blobs sorted into groups that hang together by their arms, and joins and parts them. A
 * blob comes in through Add and gets a group of its own if it has none. Grabbing goes through
 * Combine, which makes the physics joint and merges the groups of both sides; after a release
 * UpdateGroup splits a group into what still hangs together. Tick works out for each group which
 * blob to highlight and what weight it lifts. Blobs and toys point to their group as well, so a
 * merge or split must hand the new one to each blob concerned.
 */
#include "modules/Creakhall/kitchen/blobs/KitchenNodeMonsterManager.h"

#include <deque>
#include <set>

#include "engine/scene/World.h"
#include "modules/Creakhall/kitchen/Kitchen.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"

using namespace engine;

namespace Creakhall {

void KitchenNodeMonsterManagerTouchController::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate(
      {this, &KitchenNodeMonsterManagerTouchController::OnTouch}, STTouchPriority::ROOM_SIDESCROLL - 1);
}

// Both lists are rebuilt together, so touchPositions[i] belongs to touches[i]. Screen points are
// taken at the depth of trans.
void KitchenNodeMonsterManagerTouchController::OnTouch(const Toolkit::TouchList& all) {
  touches = all;
  touchPositions.clear();
  for (const Toolkit::STTouch* touch : all)
    touchPositions.push_back(touch->ScreenPositionAtDepthOnPlane(trans->Position().z));
}

void KitchenNodeMonsterManager::Fields(FieldVisitor& f) {
  f("typeInfos", typeInfos), f("stickyParticleCollisionLayer", stickyParticleCollisionLayer);
  f("onTouchEndBlobSizeCurve", onTouchEndBlobSizeCurve),
      f("onTouchStartBlobSizeCurve", onTouchStartBlobSizeCurve);
  f("onCollisionBlobSizeCurve", onCollisionBlobSizeCurve),
      f("onSuctionBlobSizeCurve", onSuctionBlobSizeCurve);
  f("shapeChangeLoopSizeCurve", shapeChangeLoopSizeCurve);
  f("shapeChangeLoopSizeTimeSpeedCurve", shapeChangeLoopSizeTimeSpeedCurve);
  f("onShapeChangeSizeCurve", onShapeChangeSizeCurve), f("armWiggleCurve", armWiggleCurve);
  f("faceRotationBobbingCurve", faceRotationBobbingCurve),
      f("faceOffsetBobbingCurve", faceOffsetBobbingCurve);
  f("musicTimeToSingingNormalizedTimeCurve", musicTimeToSingingNormalizedTimeCurve);
  f("weightToFrequencyMultiplierCurve", weightToFrequencyMultiplierCurve);
}

// --- Who is there

void KitchenNodeMonsterManager::Add(KitchenNodeMonster& node) {
  // Adding twice does nothing. A blob that already has a group keeps it.
  if (std::ranges::find(nodes, &node) != nodes.end()) return;
  if (!node.group) {
    monsterGroups.push_back(std::make_shared<KitchenNodeMonsterGroup>());
    monsterGroups.back()->Add(node);
    node.SetGroup(monsterGroups.back());
  }
  nodes.emplace_back(&node);
}

void KitchenNodeMonsterManager::Remove(KitchenNodeMonster& node) {
  std::erase(nodes, &node);
  node.Owner().SetActive(false);
}

void KitchenNodeMonsterManager::CleanPlayArea() {
  // Walks a copy, so that nodes may change while the big monster takes blobs in.
  for (const Node& node : std::vector(nodes))
    if (!node->IsAtBigMonster()) Kitchen::Instance()->bigMonster->Add(*node);
}

void KitchenNodeMonsterManager::PrepareForPlayArea(KitchenNodeMonster& node, const Vector3& position,
                                                   float degrees) const {
  // Taken out and given its physics back before the reset. The rotation is set last, so the reset
  // can't undo it.
  if (node.IsAtBigMonster()) {
    Kitchen::Instance()->bigMonster->Remove(node);
    node.EnablePhysics();
  }
  node.ResetAtPosition(position, false);
  node.Owner().SetEulerAngles({0, 0, degrees});
}

// --- Every frame

bool KitchenNodeMonsterManager::ShouldUpdateGrabInfo() const {
  // The starting value of -10 makes this false at time 0, as 10 seconds count as passed.
  return Time::Now() - lastTouchInBottomView_ < 2;
}

void KitchenNodeMonsterManager::Tick() {
  const Kitchen& kitchen = *Kitchen::Instance();
  // The time is not taken over while the big monster is in view, so ShouldUpdateGrabInfo runs out
  // two seconds after the last one noted.
  if (!kitchen.bigMonster->IsVisible()) lastTouchInBottomView_ = kitchen.touchController->lastTouchTime;
  Highlight();
  Weigh();
}

// The topmost ball, and of equals the one on the right.
void KitchenNodeMonsterManager::Highlight() const {
  for (const Group& group : monsterGroups) {
    const KitchenNodeMonster* best = nullptr;
    for (const Node& node : group->monsterNodes) {
      if (node->nodeShape != NodeShapeEnum::Sphere) continue;
      const Vector3 place = node->Owner().Position(), before = best ? best->Owner().Position() : place;
      // A later ball wins only if it is higher and less than half a unit to the left of the best
      // so far. With the best at (2, 1), one at (1.6, 1.2) takes over, but one at (1.4, 3) does
      // not. The order in the group therefore matters.
      if (!best || (place.y > before.y && place.x > before.x - 0.5f)) best = &*node;
    }
    group->highlightedNodeID = best;
  }
}

// All that has weight and hangs together, each thing once.
void KitchenNodeMonsterManager::Weigh() const {
  // Shared by all groups, so a toy reached by several arms adds its mass once, to the first group
  // that comes to it. What has no downward gravity adds nothing.
  std::set<const KitchenToy*> counted;
  for (const Group& group : monsterGroups) {
    group->liftingWeight = 0;
    auto add = [&](const KitchenToy& toy) {
      if (counted.insert(&toy).second && toy.Body().GravityScale() > 0)
        group->liftingWeight += toy.Body().Mass();
    };
    for (const Node& node : group->monsterNodes) {
      add(node->GetToy());
      for (const auto& tentacle : node->tentacles)
        if (tentacle->GetGrabbedToy()) add(*tentacle->GetGrabbedToy());
    }
  }
}

float KitchenNodeMonsterManager::GetNormalizedSingingTime() const {
  const Ref<MusicPlayer> music = MusicPlayer::Instance();
  return music ? musicTimeToSingingNormalizedTimeCurve(music->GetMusicTime()) : -1;
}

bool KitchenNodeMonsterManager::IsSinging() const {
  // Without a music player the time is -1, which falls outside 0 to 1, so nobody sings.
  const float time = GetNormalizedSingingTime();
  return time >= 0 && time <= 1;
}

// --- Who holds whom

bool KitchenNodeMonsterManager::CanGrabToy(const KitchenToy& toy) const {
  // Only a running vacuum is refused; a toy without that component can be grabbed.
  const Ref<KitchenVacuum> vacuum = toy.Get<KitchenVacuum>();
  return !vacuum || !vacuum->IsVacuumOn();
}

template <class Joint>
static Ref<Joint> AtMiddle(const KitchenNodeMonster& node, const KitchenToy& toy, float motorSpeed) {
  const Ref<Joint> joint = node.Owner().Add<Joint>();
  joint->SetAutoConfigureConnectedAnchor(false);
  joint->SetConnectedAnchor({0, 0});
  // Both anchors mark the toy's middle, one in its own space and one in the blob's, so they meet
  // when the joint is made and it doesn't jerk.
  joint->SetAnchor(node.Owner().InverseTransformPoint(toy.Owner().Position()).XY());
  JointMotor2D motor = joint->Motor();
  motor.speed = motorSpeed;
  joint->SetMotor(motor);
  joint->SetUseMotor(true);
  return joint;
}

Ref<Joint2D> KitchenNodeMonsterManager::CreateJoint(KitchenNodeMonster& node, KitchenToy& toy) const {
  SceneObject& owner = node.Owner();
  const Vector2 way = toy.Owner().Position().XY() - owner.Position().XY();
  const JointType type = toy.jointType;
  // A heavy blob gets no spring and drops through to the fixed joint at the end.
  if (type == JointType::SpringJoint && node.nodeShape != NodeShapeEnum::Heavy) {
    const Ref<SpringJoint2D> spring = owner.Add<SpringJoint2D>();
    spring->SetFrequency(5);
    spring->SetAutoConfigureDistance(false);
    // Shorter than the present distance, so the spring draws both together: 2 apart gives a rest
    // length of 1.6.
    spring->SetDistance(0.8f * way.Length());
    return spring;
  }
  if (type == JointType::SliderJoint) {
    const Ref<SliderJoint2D> slider = owner.Add<SliderJoint2D>();
    slider->SetUseLimits(true);
    // At a distance of 2 the limits are 1.4 and 2.4.
    slider->SetLimits({0.7f * way.Length(), 1.2f * way.Length()});
    return slider;
  }
  if (type == JointType::RelativeJoint) return owner.Add<RelativeJoint2D>();
  if (type == JointType::WheelJoint) return AtMiddle<WheelJoint2D>(node, toy, 1000);
  // The motor's sign follows the side the toy is on; straight above or below counts as left.
  if (type == JointType::HingeJoint) return AtMiddle<HingeJoint2D>(node, toy, way.x <= 0 ? 2000 : -2000);
  return owner.Add<FixedJoint2D>();
}

void KitchenNodeMonsterManager::Combine(KitchenNodeMonster& node, KitchenToy& toy, bool animate) {
  const Ref<Joint2D> joint = CreateJoint(node, toy);
  // The arm is fetched before AddTentacle provides the next free one, so joint and grab go to the
  // same arm.
  KitchenMonsterTentacle& arm = node.GetTentacle();
  toy.ConnectToJoint(joint, node, arm);
  arm.Grab(toy, joint, animate);
  // Must come before toy.group is overwritten, or the toy's old group could no longer be found and
  // merged.
  Combine(node.group, toy.group);
  toy.group = node.group;
  node.AddTentacle();
}

KitchenNodeMonsterManager::Group KitchenNodeMonsterManager::Combine(const Group& a, const Group& b) {
  if (!b || a == b) return a;
  // A copy of its own, since b may refer to a pointer that SetGroup changes during the loop; it
  // keeps the old group alive until it is erased.
  const Group other = b;
  for (const Node& node : other->monsterNodes) {
    a->Add(*node);
    node->SetGroup(a);
  }
  a->liftingWeight += other->liftingWeight;
  std::erase(monsterGroups, other);
  return a;
}

void KitchenNodeMonsterManager::UpdateGroup(const Group& group) {
  if (!group || std::ranges::find(monsterGroups, group) == monsterGroups.end()) return;
  // Held here because the list and the blobs drop this group while its members are still being
  // read.
  const Group before = group;
  std::erase(monsterGroups, before);
  std::set<const KitchenNodeMonster*> marked;
  std::deque<Node> queue;
  auto visit = [&](const Node& node) {
    // Lets in only members of the old group, and each just once, so rings of arms come to an end.
    if (node && before->Contains(*node) && marked.insert(&*node).second) queue.push_back(node);
  };
  for (const Node& member : before->monsterNodes) {
    visit(member);
    // Already reached from an earlier member. If A holds B and C is alone, A starts a group with
    // B, B is skipped here, and C starts a second one.
    if (queue.empty()) continue;
    const Group part = monsterGroups.emplace_back(std::make_shared<KitchenNodeMonsterGroup>());
    for (; !queue.empty(); queue.pop_front()) {
      const Node node = queue.front();
      part->Add(*node);
      node->SetGroup(part);
      for (const auto& tentacle : node->tentacles)
        if (const auto& held = tentacle->GetGrabbedToy()) {
          // Follows arms both ways: to others holding the same thing, to the blob that thing
          // belongs to, and below to those holding this blob.
          for (const Node& other : held->connectedNodes) visit(other);
          visit(held->node);
        }
      for (const Node& holder : node->GetToy().connectedNodes) visit(holder);
    }
  }
}

// --- Kinds

KitchenNodeMonsterManager::Node KitchenNodeMonsterManager::GetNodeTypeInfo(NodeShapeEnum shape) const {
  // The first template of a kind counts; null if there is none.
  for (const Node& kind : typeInfos)
    if (kind->nodeShape == shape) return kind;
  return nullptr;
}

void KitchenNodeMonsterManager::ChangeShapeTo(KitchenNodeMonster& node, NodeShapeEnum shape,
                                              float timer) const {
  node.shapeChanger.ChangeShapeTo(GetNodeTypeInfo(shape), timer);
}

}  // namespace Creakhall
