/*
 * Runs a puzzle in which a cube is rolled over a table, leaves its faces lying there and, once
 * only the last one is left, throws out the ball inside it. CubeNet keeps the rules in whole
 * cells; the other class turns touches into rolls on it and animates them. A touch changes the net
 * at once and the animation catches up over the next frames, so the two agree only while no roll
 * is running. The three animation times are -1 when idle and count seconds from 0 otherwise. Face
 * numbers of the net double as indices into facesTransform.
 */
#include "modules/Creakhall/topfloor/cube/UnfoldCube.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/topfloor/cube/RythmCube.h"

using namespace engine;
using Fx = Creakhall::TopFloorCubeAudioHub;

namespace Creakhall {

// --- The net

CubeNet::Cell CubeNet::WayOf(Side way) {
  return {way == Right ? 1 : way == Left ? -1 : 0, way == Back ? 1 : way == Front ? -1 : 0};
}

// The flag must be tested along with the cell: a face still on the cube holds an old cell or the
// default {0, 0}, and would otherwise pass for one lying at the start.
int CubeNet::LyingAt(const Cell& cell) const {
  for (int face = 0; face < 6; ++face)
    if (lies_[static_cast<size_t>(face)] && cells_[static_cast<size_t>(face)] == cell) return face;
  return -1;
}

// A face that the cube has rolled back onto still counts as lying, so the one underneath is taken
// off again. With faces at (0, 0) and (1, 0) and the cube on the second, this gives 1.
int CubeNet::LyingFaces() const {
  return static_cast<int>(std::ranges::count(lies_, true)) - (LyingAt(place_) >= 0);
}

// Without its base, what is ahead and what is behind must still hang together.
bool CubeNet::CanDropBase(Side way) const {
  const bool along = way == Left || way == Right;
  const Side ahead = way, behind = along ? (way == Left ? Right : Left) : (way == Front ? Back : Front);
  // With one of the two gone, nothing can come apart. With both there, the top or a side beside
  // the path must join them: rolling Right with only Left, Right and the base left is refused.
  return !(IsOnCube(ahead) && IsOnCube(behind)) || IsOnCube(Up) || IsOnCube(along ? Front : Left) ||
         IsOnCube(along ? Back : Right);
}

// Passes the faces one place around the four sides that the roll moves; the two at the ends of the
// axle stay. Rolling Right from the start puts face 3 down, 1 right, 2 up and 0 left. The rows
// follow the enum from Left on, so Down or Up must not be passed.
void CubeNet::Turn(Side way) {
  const std::array<int, 6> was = faces_;
  static constexpr Side kRound[4][4] = {
      {Down, Left, Up, Right}, {Down, Right, Up, Left}, {Down, Front, Up, Back}, {Down, Back, Up, Front}};
  const auto& round = kRound[way - Left];
  for (size_t i = 0; i < 4; ++i) faces_[round[i]] = was[round[(i + 1) % 4]];
}

// Back on the net it takes up the face that it stood on; over free table it leaves that one behind.
CubeNet::Move CubeNet::Roll(Side way) {
  const Cell step = WayOf(way), next{place_.x + step.x, place_.z + step.z};
  const int base = faces_[Down], landing = LyingAt(next);
  Move move;
  if (landing >= 0) {
    // The side ahead must be the very gap that the lying face left; any other face would come down
    // on top of it. Both refusals return before anything is changed.
    if (faces_[way] != landing) return move;
    // Only a base that was lying is picked up. After two rolls Right, the first roll back picks up
    // nothing, since the base is still on the cube, and the second takes up face 3.
    if (lies_[static_cast<size_t>(base)]) {
      lies_[static_cast<size_t>(base)] = false;
      move.takenUp = base;
    }
  } else {
    // A gap ahead would leave the cube standing on nothing. A base that already lies just stays
    // there, so it needs no check for tearing.
    if (!IsOnCube(way) || (IsOnCube(Down) && !CanDropBase(way))) return move;
    if (IsOnCube(Down)) {
      lies_[static_cast<size_t>(base)] = true;
      cells_[static_cast<size_t>(base)] = place_;
      move.dropped = base;
    }
  }
  move.accepted = true;
  place_ = next;
  Turn(way);
  return move;
}

// --- The cube on the table

void TopFloorUnfoldCube::Fields(FieldVisitor& f) {
  TopFloorCubePuzzleBase::Fields(f);
  f("graphicsPivot", graphicsPivot), f("particlesPivot", particlesPivot), f("cubeLevels", cubeLevels);
  f("facesTransform", facesTransform), f("faceMaterial", faceMaterial);
  f("plateOffsetInfos", plateOffsetInfos), f("size", size_);
  f("moveRotationCurve", moveRotationCurve), f("incorrectMoveRotationCurve", incorrectMoveRotationCurve);
  f("endingScaleLoopCurve", endingScaleLoopCurve), f("bottomFaceRotationCurve", bottomFaceRotationCurve);
  f("insideBallOffsetCurve", insideBallOffsetCurve);
}

void TopFloorUnfoldCube::Setup() {
  // The copy keeps the values written here out of the material that was handed in. The faces then
  // share that copy, so one write reaches them all.
  faceMaterial = faceMaterial->Copy();
  SetFaceMaterialValues();
  for (const Ref<SceneObject>& face : facesTransform) {
    rest_.push_back({face->LocalPosition(), face->LocalRotation()});
    face->Get<Renderer>()->SetSharedMaterial(faceMaterial);
  }
  faceShadows_.resize(facesTransform.size());
  // MoveInsideCubes reads these local positions in the space of graphicsPivot, so the levels have
  // to start as its direct children.
  for (const Ref<SceneObject>& level : cubeLevels)
    insideCubes_.push_back({level, level->LocalPosition(), level->LocalScale(), level->Rotation(), {}});
}

void TopFloorUnfoldCube::SetFaceMaterialValues() {
  for (size_t i = 0; i < plateOffsetInfos.size(); ++i) {
    PlateOffsetInfo& info = plateOffsetInfos[i];
    info.platePosition = TopFloor::Here().plateManager->GetPlate(info.plateTarget)->Owner().Position();
    const Vector3& at = info.platePosition;
    faceMaterial->SetVector("_PlatePosition" + std::to_string(i), {at.x, at.y, at.z, 0});
    faceMaterial->SetVector("_PlateOffsetInfo" + std::to_string(i),
                            {info.radius, info.distLerp, info.heightOffset, 0});
  }
}

void TopFloorUnfoldCube::ResetPuzzle() {
  // isCompleted_ is left alone, because OnActivated and OnCompleted both call this and then set it
  // differently.
  net_ = {};
  moveAnimationTime_ = endingAnimationTime_ = transitionAnimationTime_ = -1;
  touch_ = nullptr;
  graphicsPivot->SetLocalPosition({0, size_ / 2, 0});
  graphicsPivot->SetLocalRotation({});
  for (size_t i = 0; i < facesTransform.size(); ++i) {
    // Faces that were dropped, and the last one after the throw, belong to the owner by now. They
    // must be back under the pivot for their stored local poses to fit.
    facesTransform[i]->SetParent(&*graphicsPivot, KeepPose::kLocal);
    facesTransform[i]->SetLocalPosition(rest_[i].position);
    facesTransform[i]->SetLocalRotation(rest_[i].rotation);
    facesTransform[i]->SetLocalScale(1);
    faceShadows_[i].Drop();
  }
  cubeLevels[0]->SetParent(&*graphicsPivot, KeepPose::kLocal);
  // Has to follow the reset of the pivot, from whose pose the resting places are computed.
  RestInsideCubes();
  TopFloor::Here().travellersManager->SetIdleLow(false);
}

void TopFloorUnfoldCube::OnActivated() {
  ResetPuzzle();
  graphicsPivot->SetActive(true);
  isCompleted_ = false;
  TopFloor::Here().travellersManager->SetIdleLow(true);
}

void TopFloorUnfoldCube::OnCompleted() {
  ResetPuzzle();
  graphicsPivot->SetActive(false);
  isCompleted_ = true;
}

// --- What is inside

void TopFloorUnfoldCube::RestInsideCubes() {
  for (InsideCube& cube : insideCubes_) {
    cube.spring.RestAt(graphicsPivot->TransformPoint(cube.localPosition));
    cube.transform->SetPosition(cube.spring.value);
    cube.transform->SetLocalScale(cube.originalLocalScale);
  }
}

float TopFloorUnfoldCube::GetPlateOffsetAt(const Vector3& position) const {
  if (plateOffsetInfos.empty()) return 0;
  auto away = [&](const PlateOffsetInfo& info) { return Utils::XZDistance(position, info.platePosition); };
  const PlateOffsetInfo& nearest = *std::ranges::min_element(plateOffsetInfos, {}, away);
  // Full height within the radius, fading to 0 over distLerp beyond it. With the defaults, 1.45
  // away gives 0.28 * (1 - 0.15 / 0.3) = 0.14.
  return nearest.heightOffset * (1 - Clamp01((away(nearest) - nearest.radius) / nearest.distLerp));
}

// The inner they are, the farther they may lag behind.
void TopFloorUnfoldCube::MoveInsideCubes(float seconds) {
  for (size_t i = 0; i < insideCubes_.size(); ++i) {
    InsideCube& cube = insideCubes_[i];
    const auto level = static_cast<float>(i), inner = std::min(level, 1.0f);
    // The pulse quickens during the countdown: the time is multiplied by 2 at first and by 4 from
    // two seconds on, so after one second the phase is 0.25 * 2 + 2 = 2.5. Each level runs a
    // quarter of a loop ahead of the one before.
    const float share = std::max(0.0f, endingAnimationTime_) / 2;
    const float pulse = endingScaleLoopCurve(
        std::max(0.0f, endingAnimationTime_) * (std::min(share * share, 1.0f) * 2 + 2) + level * 0.25f);
    cube.transform->SetLocalScale(cube.originalLocalScale * (1 + (endingAnimationTime_ >= 0 ? pulse : 0)));
    // Throw moves the ball now, and the spring would pull it back to the cube.
    if (i == 0 && transitionAnimationTime_ >= 0) continue;
    const Vector3 target = graphicsPivot->TransformPoint(cube.localPosition);
    cube.spring.Tick(target, seconds, {.stiffness = (inner + 1) * 300, .damping = 20, .maxSpeed = 1000});
    const Vector3 off = cube.spring.value - target;
    const float far = Utils::SoftClampPositional(off.Length(), 0.25f - 0.15f * inner, 0.2f - 0.1f * inner);
    // The lag is cut in the spring's own value, so it can't build up. The lift over a plate goes
    // only into the shown position, or the spring would work against it.
    cube.spring.value = target + off.Normalized() * far;
    cube.transform->SetPosition(cube.spring.value + Vector3(0, GetPlateOffsetAt(cube.spring.value), 0));
    cube.transform->SetRotation(cube.originalRotation);
  }
}

// --- Rolling

// Away from the side that is touched; else aslant, by the finger's side and height.
CubeNet::Side TopFloorUnfoldCube::WayFrom(const STTouch& touch) const {
  const Vector3 middle = graphicsPivot->Position();
  Vector3 way = SideUnder(touch) * -1;
  if (way == Vector3()) {
    const Vector3 finger = TouchAtZ(touch, middle.z);
    // Both parts are equally long, so the owner's rotation decides which axis wins below; an exact
    // tie goes to z.
    way = Owner().InverseTransformDirection(
        {finger.x < middle.x ? 1.0f : -1.0f, 0, finger.y > TopFloor::ShadowPlane() ? 1.0f : -1.0f});
  }
  return std::abs(way.x) > std::abs(way.z) ? (way.x > 0 ? CubeNet::Right : CubeNet::Left)
         : way.z > 0                       ? CubeNet::Back
                                           : CubeNet::Front;
}

// The upright side of the cube that the finger is on, as it looks from here; none elsewhere.
Vector3 TopFloorUnfoldCube::SideUnder(const STTouch& touch) const {
  const Ray ray = touch.ToRay();
  // Only the pivot's position is taken off, not its rotation. That is enough because between rolls
  // the cube stands square to its owner, and OnTouchStart turns touches away during a roll.
  const Vector3 from = Owner().InverseTransformPoint(ray.origin) - graphicsPivot->LocalPosition(),
                along = Owner().InverseTransformDirection(ray.direction);
  const float half = size_ / 2;
  for (const auto& [side, start, step] :
       {std::tuple(Vector3(along.x > 0 ? -1.0f : 1.0f, 0, 0), from.x, along.x),
        {Vector3(0, 0, along.z > 0 ? -1.0f : 1.0f), from.z, along.z}}) {
    if (step == 0) continue;
    // Of each axis only the side facing the ray is tried, and side.x + side.z is its sign. With
    // half at 0.55, a ray from x = -5 with a step of 1 meets the plane at -0.55 after 4.45.
    const Vector3 place = from + along * (((side.x + side.z) * half - start) / step);
    const float across = side.x == 0 ? place.x : place.z;
    if (std::abs(across) <= half && std::abs(place.y) <= half) return side;
  }
  return {};
}

void TopFloorUnfoldCube::OnTouchStart(STTouch& touch) {
  // touch_ stays set until that finger is lifted, so one touch gives one roll. The cube must be at
  // rest, since start_ is read from its pose.
  if (touch.Used || touch_ || moveAnimationTime_ >= 0 || transitionAnimationTime_ >= 0 ||
      !IsNear(touch, graphicsPivot->Position(), 5))
    return;
  touch.Used = true;
  touch_ = &touch;
  const CubeNet::Side way = WayFrom(touch);
  const CubeNet::Cell step = CubeNet::WayOf(way);
  const CubeNet::Move move = net_.Roll(way);
  accepted_ = move.accepted;
  moveAnimationTime_ = 0;
  start_ = {graphicsPivot->LocalPosition(), graphicsPivot->LocalRotation()};
  const Vector3 ahead(static_cast<float>(step.x), 0, static_cast<float>(step.z));
  // The lower edge ahead, in the owner's space. From a middle of (0, 0.55, 0), a roll to the right
  // turns about (0.55, 0, 0) with the axis (0, 0, -1).
  movementPivot_ = start_.position + (ahead - Vector3(0, 1, 0)) * (size_ / 2);
  movementAxis_ = {ahead.z, 0, -ahead.x};
  // Throw needs the edge that the cube really came over, so a refused roll must not replace it.
  if (accepted_) {
    lastValidMovementPivot_ = movementPivot_;
    lastValidMovementAxis_ = movementAxis_;
  }
  if (move.dropped >= 0) facesTransform[static_cast<size_t>(move.dropped)]->SetParent(&Owner());
  if (move.takenUp >= 0) facesTransform[static_cast<size_t>(move.takenUp)]->SetParent(&*graphicsPivot);
  RefitShadow();
  const Vector3 next = Owner().TransformPoint(start_.position + ahead * size_);
  // Depends on the place aimed at and the faces lying after this step: at x 2.2 and z 1.1 with one
  // face beside the cube it is 1 + 2 - 3 + 1 = 1.
  const float note =
      std::trunc(next.z * 1.5f) + std::trunc(next.x) - 3 + static_cast<float>(net_.LyingFaces());
  AudioManager::PlayEffect(CubeSound(&Fx::unfoldCube_movementEffect), graphicsPivot->Position(),
                           AudioManager::kOwnVolume, Utils::ComputeNotePitch(note) * (accepted_ ? 1 : 2));
}

void TopFloorUnfoldCube::Roll(float seconds) {
  if (moveAnimationTime_ < 0) return;
  moveAnimationTime_ += seconds;
  const Curve& curve = accepted_ ? moveRotationCurve : incorrectMoveRotationCurve;
  // Worked out from the pose at the start and not from the last frame, so the curve can overshoot
  // to 96 degrees and settle at 90 without errors adding up. The curve for a refused roll ends at
  // 0, where it began.
  const Quaternion turn = Quaternion::AngleAxis(curve(moveAnimationTime_), movementAxis_);
  graphicsPivot->SetLocalPosition(movementPivot_ + turn * (start_.position - movementPivot_));
  graphicsPivot->SetLocalRotation(turn * start_.rotation);
  if (moveAnimationTime_ > curve.Duration()) moveAnimationTime_ = -1;
}

void TopFloorUnfoldCube::ShadowFaces() {
  for (size_t i = 0; i < facesTransform.size(); ++i) {
    // The parent tells which faces lie. The last face gets its shadow this way too, once
    // StartTransition has given it to the owner.
    if (facesTransform[i]->Parent() != &Owner()) {
      faceShadows_[i].Drop();
      continue;
    }
    faceShadows_[i].Tick(*facesTransform[i], {1.4f * size_, 0.01f, 1.4f * size_}, TopFloor::ShadowPlane());
    if (faceShadows_[i].IsOf(*facesTransform[i])) faceShadows_[i]->FollowRotation();
  }
}

void TopFloorUnfoldCube::Tick() {
  const float seconds = Time::DeltaTime();
  Roll(seconds);
  ShadowFaces();
  MoveInsideCubes(seconds);
  Throw(seconds);
}

void TopFloorUnfoldCube::ActiveTick() { CountDown(Time::DeltaTime()); }

// --- With one face left it trembles, and then it lets its ball go

void TopFloorUnfoldCube::CountDown(float seconds) {
  static constexpr float kEnding = 2;
  if (transitionAnimationTime_ >= 0) return;
  if (!net_.IsUnfolded()) {
    // Rolling back onto the net during the countdown calls the ending off. The exchange lets the
    // sound play only once, and only if time had been counted.
    if (std::exchange(endingAnimationTime_, -1) > 0)
      AudioManager::PlayEffect(CubeSound(&Fx::unfoldCube_endingCancelEffect));
    return;
  }
  if (endingAnimationTime_ < 0) {
    endingAnimationTime_ = 0;
    AudioManager::PlayEffect(CubeSound(&Fx::unfoldCube_endingStartEffect));
    TopFloor::Here().travellersManager->ReactionObject();
  }
  endingAnimationTime_ += seconds;
  const float share = Clamp01(endingAnimationTime_ / kEnding);
  endingLoopSource_ = AudioManager::PlayLoop(
      CubeSound(&Fx::unfoldCube_endingLoop), endingLoopSource_, 0.0f, 0.5f + 1.5f * share,
      Lerp(Utils::ComputeNotePitch(-1), Utils::ComputeNotePitch(2), share));
  // The net is already unfolded when the last roll begins, so the throw waits for the cube to come
  // to rest.
  if (share >= 1 && moveAnimationTime_ < 0) StartTransition();
}

void TopFloorUnfoldCube::StartTransition() {
  transitionAnimationTime_ = 0;
  startingPosition_ = cubeLevels[0]->Position();
  bottomFace_ = facesTransform[static_cast<size_t>(net_.FaceAt(CubeNet::Down))];
  bottomFace_->SetParent(&Owner());
  cubeLevels[0]->SetParent(&Owner());
  RefitShadow();
  // Read after the change of parent, so that it is in the owner's space like
  // lastValidMovementPivot_, with which Throw combines it.
  landed_ = {bottomFace_->LocalPosition(), bottomFace_->LocalRotation()};
  targetPosition_ = static_cast<TopFloorRythmCube&>(*TopFloor::Here().cube->rythmCube.puzzleBase)
                        .GetStartingPositionFarthestTo(bottomFace_->Position());
  AudioManager::PlayEffect(CubeSound(&Fx::unfoldCube_spitOutBallEffect), startingPosition_);
  AudioManager::PlayEffect(CubeSound(&Fx::unfoldCube_spitOutBallSwooshEffect), startingPosition_);
}

// The last face turns over and throws it to where the next puzzle begins.
void TopFloorUnfoldCube::Throw(float seconds) {
  if (transitionAnimationTime_ < 0 || isCompleted_) return;
  transitionAnimationTime_ += seconds;
  // The sideways curve runs over seconds and sets the length of the throw; the height curve is
  // read by the share of that time. Its end lies below the start, and the max stops the fall at
  // the target's height.
  const float duration = insideBallOffsetCurve.x.Duration();
  const float share = Clamp01(insideBallOffsetCurve.x(transitionAnimationTime_)),
              height = insideBallOffsetCurve.y(transitionAnimationTime_ / duration);
  cubeLevels[0]->SetPosition({Lerp(startingPosition_.x, targetPosition_.x, share),
                              std::max(targetPosition_.y, startingPosition_.y + height),
                              Lerp(startingPosition_.z, targetPosition_.z, share)});
  // The minus turns the face back over the edge it came by. At 180 degrees it lies upside down on
  // the cell before: a middle 0.55 to the right of the edge ends 0.55 to the left.
  const Quaternion turn =
      Quaternion::AngleAxis(-bottomFaceRotationCurve(transitionAnimationTime_), lastValidMovementAxis_);
  bottomFace_->SetLocalPosition(lastValidMovementPivot_ +
                                turn * (landed_.position - lastValidMovementPivot_));
  bottomFace_->SetLocalRotation(turn * landed_.rotation);
  if (transitionAnimationTime_ < duration) return;
  PlayConfettiAt(particlesPivot->Position());
  isCompleted_ = true;
}

}  // namespace Creakhall
