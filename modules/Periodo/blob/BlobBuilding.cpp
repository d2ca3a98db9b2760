// What the blob is made of: bodies, outgrowths, things that hang on it, a voice.
#include "engine/core/Time.h"
#include "modules/Periodo/blob/B2DBlob.h"
#include "modules/Periodo/blob/B2DGasBlob.h"
#include "modules/Periodo/blob/B2DMeshBlob.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/blob/BlobIceBlock.h"
#include "modules/Periodo/game/Load.h"

using namespace engine;

namespace Periodo {

// Leaves the blob without a body but remembers where it was, so that the next build starts there.
// Called again without a body, it keeps spawnPoint_ and spawnAngle_; that lets a caller destroy,
// choose another spawnPoint_ and then call RebuildBlob, which destroys once more.
void BlobController::DestoryBlob() {
  if (currentB2Blob_) {
    spawnAngle_ = currentB2Blob_->Angle;
    spawnPoint_ = currentB2Blob_->DestroyBlob();
  }
  for (AB2DBlob* body : {static_cast<AB2DBlob*>(b2Blob_.Get()), static_cast<AB2DBlob*>(b2MeshBlob_.Get()),
                         static_cast<AB2DBlob*>(b2GasBlob_.Get()), static_cast<AB2DBlob*>(b2IceBlob_.Get())})
    if (body) body->SetEnabled(false);
  blobGasController_->Destroy();
  for (const Ref<SceneObject>& object : attachedObject_) DestroyNow(object);
  for (const Ref<BlobOutgrowth>& outgrowth : outgrowths_)
    if (outgrowth) DestroyNow(&outgrowth->Owner());
  attachedObject_.clear();
  outgrowths_.clear();
  currentB2Blob_ = {};
}

// The order matters: the owner is placed before things are hung on it, and the outgrowths exist
// before the body, because BuildBody hands them the outline they sit on.
void BlobController::RebuildBlob(bool buildMode) {
  DestoryBlob();
  Owner().SetRotation({});
  Owner().SetPosition(spawnPoint_);
  MakeOutgrowths();
  BuildBody(buildMode);
  MakeAttachedObjects();
  SmokeColor = MainDescription->SmokeColor;
  MakeVoice();
}

void BlobController::MakeOutgrowths() {
  for (const BlobOutgrowthInstance& instance : MainDescription->OutgrowthInstances) {
    if (!instance.outgrowth) continue;
    Ref<SceneObject> object = Instantiate(instance.outgrowth.Get(), &Owner());
    object->SetLocalPosition(instance.position);
    object->SetEulerAngles({0, 0, instance.rotation});
    Ref<BlobOutgrowth> outgrowth = object->Get<BlobOutgrowth>();
    outgrowth->Instance = instance;
    outgrowth->ApplyBlobDescription(*MainDescription);
    outgrowths_.push_back(outgrowth);
  }
}

// Has to come before the body is built: the gas and solid builders copy Restitution and Friction
// into their shapes, so the material must be set by then.
void BlobController::Use(AB2DBlob& body) {
  currentB2Blob_ = &body;
  RebuildB2DMaterial();
  body.SetEnabled(true);
  blobDrag_->SetBlob(&body);
}

void BlobController::BuildBody(bool buildMode) {
  const BlobDescription& element = *MainDescription;
  // Ice goes before the element's own shape. This branch returns early, so a face that is already
  // there stays and is frozen instead of being replaced.
  if (statusData_->Frozzen && b2IceBlob_) {
    Use(*b2IceBlob_);
    b2IceBlob_->BuildMeshBlob(spawnPoint_);
    if (!face_->GetFace()) face_->ApplyNewFace(element.FaceTemplate, element);
    if (element.ShapeType == BlobShapeType::BLOB) {  // as it was before it froze
      // No soft body is simulated inside the ice, so skin and outgrowths take the element's plain
      // outline.
      pathPoses_ = element.CreatePath();
      blobMesh_->UpdateBoneCount(pathPoses_.size());
      blobMesh_->UpdateVertices(pathPoses_);
      rend_->SetSharedMesh(blobMesh_->GetMesh());
      for (const Ref<BlobOutgrowth>& outgrowth : outgrowths_) outgrowth->PreparePath(pathPoses_);
    }
    return face_->Frezz();
  }
  if (element.ShapeType == BlobShapeType::BLOB) {
    BuildSoft(buildMode);
  } else if (element.ShapeType == BlobShapeType::GAS) {
    Use(*b2GasBlob_);
    blobGasController_->ApplyNewGas(element, statusData_->Coldness >= BlobStatusData::ColdnessLimit,
                                    statusData_->EffectVoltage >= BlobStatusData::VoltageLimit);
    b2GasBlob_->BuildMode = buildMode;
    b2GasBlob_->BuildBlob(element, spawnPoint_);
    // The cloud is drawn through blobGasController_, so a mesh left from an earlier body has to
    // go.
    rend_->SetSharedMesh({});
  } else {
    Use(*b2MeshBlob_);
    b2MeshBlob_->BuildMeshBlob(element, spawnPoint_, spawnAngle_);
    // A copy, because the mesh belongs to the element: scaling the original by 2 would make it 4
    // times as large at the next rebuild.
    Ref<Mesh> shown = element.ShapeMesh->Copy();
    for (Vector3& corner : shown->positions)
      corner = Scale(corner, {element.MeshScale, element.MeshScale, 1});
    shown->RecalculateBounds();
    shown->Changed();
    rend_->SetSharedMesh(shown);
  }
  face_->ApplyNewFace(element.FaceTemplate, element);
}

void BlobController::BuildSoft(bool buildMode) {
  const BlobDescription& element = *MainDescription;
  const std::vector<Vector2> outline = element.CreatePath();
  Use(*b2Blob_);
  b2Blob_->StickyLifeTime = element.StickyLifeTime;
  b2Blob_->StickyStrength = element.StickyStrength;
  blobMesh_->UpdateBoneCount(outline.size());
  b2Blob_->BuildMode = buildMode;
  b2Blob_->BuildBlob(element, outline, spawnPoint_);
  // Sized here because FollowSoft writes into it by bone index. Calling FollowSoft at once gives
  // the new body its skin without waiting for a frame.
  pathPoses_.assign(outline.size(), {});
  for (const Ref<BlobOutgrowth>& outgrowth : outgrowths_) outgrowth->PreparePath(outline);
  FollowSoft();
}

void BlobController::MakeAttachedObjects() {
  for (const Ref<SceneObject>& original : MainDescription->AttachedObjects)
    attachedObject_.push_back(Instantiate(original.Get(), &Owner()));
}

void BlobController::MakeVoice() {
  const Ref<SceneObject> wanted = MainDescription->Voice;
  // An empty wish is remembered too, so two elements in a row without a voice of their own keep
  // the same DefaultVoice object. Symbol and pitch are set below in either case.
  if (!voice_ || !(wanted == lastLoadedVoice_)) {
    if (voice_) DestroyNow(&voice_->Owner());
    voice_ = Instantiate((wanted ? wanted : DefaultVoice).Get(), &Owner())->Get<BlobVoice>();
    lastLoadedVoice_ = wanted;
  }
  voice_->SetSymbol(MainDescription->Name(), MainDescription->NoNameSound);
  voice_->mainPitch = MainDescription->VoicePitch;
  face_->ReloadVoice();
}

// --- Each frame

float BlobController::FollowSoft() {
  const std::vector<B2BlobBone>& bones = b2Blob_->BlobBones();
  Vector2 middle;
  // Start values far outside the room, so that the first bone replaces both.
  float angle = 0, left = 9999, right = -9999;
  for (const B2BlobBone& bone : bones) {
    middle += bone.LastPos / static_cast<float>(bones.size());
    angle += bone.Angle / static_cast<float>(bones.size());
    left = std::min(left, bone.LastPos.x - bone.Radius);
    right = std::max(right, bone.LastPos.x + bone.Radius);
  }
  ShadowWidth = right - left;
  for (size_t i = 0; i < bones.size(); ++i) {
    const Vector2 way = bones[i].LastPos - middle;
    // Bones are circles, so the skin runs along their outer rim: a bone 2 from the middle with
    // radius 0.5 gives a point 2.5 out. The poses are relative to the middle, since the owner
    // itself is moved there.
    pathPoses_[i] = way + way.Normalized() * bones[i].Radius;
  }
  for (const Ref<BlobOutgrowth>& outgrowth : outgrowths_) outgrowth->UpdateOnPath(pathPoses_);
  blobMesh_->UpdateVertices(pathPoses_);
  rend_->SetSharedMesh(blobMesh_->GetMesh());
  return angle;
}

void BlobController::FollowBody() {
  float faceAngle = 0;
  if (currentB2Blob_ == b2IceBlob_.Get()) {
    ShadowWidth = b2IceBlob_->Width;
  } else if (IsGas()) {
    blobGasController_->Update(b2GasBlob_->Points());
    faceAngle = blobGasController_->Angle;
    ShadowWidth = blobGasController_->Width();
  } else if (currentB2Blob_ == b2Blob_.Get()) {
    faceAngle = FollowSoft();
  } else {
    ShadowWidth = b2MeshBlob_->Width;
  }
  stickySoundCooldown_ = std::max(0.0f, stickySoundCooldown_ - Time::DeltaTime());
  collsionWait_ = std::max(0.0f, collsionWait_ - Time::DeltaTime());
  Owner().SetLocalEulerAngles({0, 0, currentB2Blob_->Angle * kRadToDeg});
  face_->SetAngle(faceAngle);
  // A body made in build mode, as Resume does, lasts until this point and is then replaced by an
  // ordinary one at the same place. RebuildBlob has already positioned the owner, hence the
  // return.
  if (currentB2Blob_->BuildMode) return RebuildBlob(false);
  // Bodies live in a flat world where the parent stands still at parentPosition_. Setting the
  // local position lets the blob go along when the parent turns; the z value cancels the parent's
  // depth.
  const Vector2 at = currentB2Blob_->Center - parentPosition_.XY();
  Owner().SetLocalPosition({at.x, at.y, -parentPosition_.z});
}

// Whatever pulled it apart or out of the room.
void BlobController::ComeBackWhole() {
  const Vector2 at = currentB2Blob_->Center;
  // One sum tests both coordinates, as a NaN or infinity in either makes it non-finite. The half
  // unit is slack: with the default Room, Inside ends at x = 5, so a middle at 5.4 still counts as
  // there and one at 5.6 doesn't.
  const bool isThere = std::isfinite(at.x + at.y) && Distance(at, Inside(at)) < 0.5f;
  if (isThere && currentB2Blob_->IsWhole()) return;
  DestoryBlob();
  // Must follow DestoryBlob, which overwrites spawnPoint_ with the place of the lost body. A place
  // that is no number can't be clamped, so the middle of the room takes over.
  spawnPoint_ = std::isfinite(at.x + at.y) ? Inside(at) : Room.Center();
  RebuildBlob(false);
}

Vector2 BlobController::ToBodies(const Vector3& world) const {
  const SceneObject* parent = Owner().Parent();
  if (!parent || parent == SceneRoot()) return world.XY();
  // Undoes the parent's present turn and shift, then adds the position it had in OnStart; this is
  // the way back from what FollowBody does.
  return (parent->InverseTransformPoint(world) + parentPosition_).XY();
}

Vector2 BlobController::Inside(Vector2 point) const {
  static constexpr float kEdge = 0.6f;
  return {Clamp(point.x, Room.x + kEdge, Room.XMax() - kEdge),
          Clamp(point.y, Room.y + kEdge, Room.YMax() - kEdge)};
}

// --- Handed on to its body

void BlobController::ApplyForce(Vector2 force) {
  if (currentB2Blob_) currentB2Blob_->ApplyForce(force);
}
void BlobController::AddForce(Vector2 force) {
  if (currentB2Blob_) currentB2Blob_->AddForce(force);
}
Vector2 BlobController::GetForce() const { return currentB2Blob_ ? currentB2Blob_->GetForce() : Vector2(); }
float BlobController::GetMass() const { return currentB2Blob_ ? currentB2Blob_->GetMass() : 0; }
void BlobController::PushBlob(Vector2 normal, Vector2 velocity, Vector2 point) {
  if (currentB2Blob_) currentB2Blob_->PushBlob(normal, velocity, point);
}
void BlobController::RemoveStickConnectedTo(BodyHandle body) {
  // Sticky joints belong to the soft body, so with another one in use there is nothing to remove.
  if (currentB2Blob_ && currentB2Blob_ == b2Blob_.Get()) b2Blob_->RemoveStickConnectedTo(body);
}

}  // namespace Periodo
