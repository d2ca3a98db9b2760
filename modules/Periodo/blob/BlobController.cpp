/*
 * Decides which element the blob is and when it turns into another. OnCreate picks the element and
 * status that came along from the last scene, OnStart finds the components and builds the first
 * body, and OnFrame then repairs, follows and evaluates in a fixed order. Evolutions,
 * ChangeBlobDescription, freezing and Resume all end in RebuildBlob, which replaces body,
 * outgrowths and attached objects. Both savedMainDescription and savedStatusData outlive the
 * component, so a change of element has to go through Become to reach the next scene.
 */
#include "modules/Periodo/blob/BlobController.h"

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/blob/B2DBlob.h"
#include "modules/Periodo/blob/B2DGasBlob.h"
#include "modules/Periodo/blob/B2DMeshBlob.h"
#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/blob/BlobIceBlock.h"
#include "modules/Periodo/cameras/LabCamera.h"
#include "modules/Periodo/game/ExtensionMethods.h"
#include "modules/Periodo/game/Load.h"
#include "modules/Periodo/saves/EvolutionTracker.h"

using namespace engine;
using Toolkit::B2DModule;

namespace Periodo {

// From this share on a rule counts as fulfilled.
static constexpr float kDone = 0.985f;

void BlobController::Fields(FieldVisitor& f) {
  f("MainDescriptionName", lastElement_), f("InheritState", InheritState);
  f("BlobMeshSubdivsions", BlobMeshSubdivsions), f("MaxBounce", MaxBounce), f("Room", Room);
  f("DefaultVoice", DefaultVoice), f("EvoLock", EvoLock);
  f("BlobTexMat", BlobTexMat), f("BlobTex2TexMat", BlobTex2TexMat), f("BlobTex2ColorMat", BlobTex2ColorMat);
}

void BlobController::OnCreate() {
  for (const char* sound :
       {"elementSoftLands", "elementHardLands", "elementHeavyLands", "elementEvolves", "elementSticks"})
    AudioManager::PreLoad(sound);
  // Copies, so that changes to this blob's skin don't reach the shared originals.
  for (Ref<Material>* material : {&BlobTexMat, &BlobTex2TexMat, &BlobTex2ColorMat})
    if (*material) *material = (*material)->Copy();
  // The element of this visit comes first, then the one last used, then lastElement_.
  if (!*savedMainDescription)
    savedMainDescription = BlobDescription::Find(EvolutionTracker::LastUsedElement());
  if (!*savedMainDescription) savedMainDescription = BlobDescription::Find(lastElement_);
  MainDescription = savedMainDescription;
  // Component and saved slot share one object, so what is done to the status here is there in the
  // next scene without saving it again. Without InheritState a fresh one takes the slot.
  statusData_ = *savedStatusData && InheritState ? *savedStatusData : std::make_shared<BlobStatusData>();
  savedStatusData = statusData_;
  EvolutionTracker::SetLastUsedElement(MainDescription->Name());
  LoadEvoDescriptions();
}

void BlobController::OnStart() {
  rend_ = GetRequiredComponent<MeshRenderer>(*this);
  b2Blob_ = GetRequiredComponent<B2DBlob>(*this);
  b2MeshBlob_ = GetRequiredComponent<B2DMeshBlob>(*this);
  b2GasBlob_ = GetRequiredComponent<B2DGasBlob>(*this);
  blobDrag_ = GetRequiredComponent<BlobDrag>(*this);
  face_ = GetRequiredComponent<BlobFaceController>(*this);
  SceneObject* parent = Owner().Parent();
  if (parent && parent != SceneRoot()) parentPosition_ = parent->Position();
  // Has to be set before RebuildBlob, which moves the owner to spawnPoint_.
  spawnPoint_ = Owner().Position();
  blobMesh_ = std::make_unique<BlobMesh>(BlobMeshSubdivsions);
  blobGasController_ = std::make_unique<BlobGasController>(Owner());
  RebuildBlob(false);
  RebuildShader();
  B2DModule::Periodo().AddOnCollisionListener(CollisionTag::Blob, this);
  if (LabCamera::Instance()) LabCamera::Instance()->SetTarget(&Owner());
}

void BlobController::OnDestroy() {
  if (blobGasController_) blobGasController_->Destroy();
}

void BlobController::OnFrame() {
  if (!currentB2Blob_) return;
  if (!statusData_->Frozzen)
    for (const Ref<BlobOutgrowth>& outgrowth : outgrowths_) outgrowth->UpdateRotation(Time::DeltaTime());
  // Comes before FollowBody, so that the owner isn't moved to a place outside the room or to one
  // that is no number.
  ComeBackWhole();
  FollowBody();
  statusData_->Update();
  EvaluateEvolution();
  UpdateScale();
  NudgeWhenIdle();
}

// --- Becoming another element

void BlobController::LoadEvoDescriptions() {
  evoControllers_.clear();
  evoDescriptions_.clear();
  for (const BlobEvo& evo : MainDescription->evos) {
    evoControllers_.emplace_back(evo);
    // Added even when no such element is found: both lists share their index, and
    // EvaluateEvolution skips the empty entry.
    evoDescriptions_.push_back(BlobDescription::Find(evo.TargetDescription));
  }
}

void BlobController::EvaluateEvolution() {
  evoScale_ = 0;
  size_t best = 0;
  float progress = 0;
  for (size_t i = 0; i < evoControllers_.size() && !EvoLock; ++i) {
    const float share = evoControllers_[i].EvaluateEvo(*statusData_, Time::DeltaTime());
    // The largest share wins, and of two equal ones the earlier rule. A share of 0 is passed over.
    if (share <= progress || !evoDescriptions_[i]) continue;
    best = i;
    progress = share;
  }
  if (progress >= kDone) {
    // Both are copies, because Evolve may call LoadEvoDescriptions, which clears the lists they
    // come from.
    const Ref<BlobDescription> next = evoDescriptions_[best];
    const BlobEvo evo = evoControllers_[best].Evo();
    Evolve(next, evo);
  }
  // Also reached right after Evolve, so the new element starts with its plain look and no trace of
  // the blend.
  if (progress <= 0 || progress >= kDone) {
    RebuildB2DMaterial();
    RebuildShader();
    UpdateStatusDataTempEffect();
    face_->Evolveing = false;
    lastEvoP_ = 0;
    return;
  }
  RebuildB2DMaterial(*evoDescriptions_[best], progress);
  RebuildShader(*evoDescriptions_[best], progress);
  // Stays 0 up to a progress of 0.85; at 0.925 it is half way before the easing.
  evoScale_ = EaseIn(Easing::kCubic, Clamp01((progress - 0.85f) / 0.15f));
  // True while the progress still grows, so the face stops when the blob is no longer being
  // changed.
  face_->Evolveing = progress > lastEvoP_ + 0.0001f;
  lastEvoP_ = progress;
}

void BlobController::Become(const Ref<BlobDescription>& element) {
  savedMainDescription = MainDescription = element;
  EvolutionTracker::SetLastUsedElement(element->Name());
  // Frozzen is read before Reset renews the status.
  if (statusData_->Frozzen && BlobIceBlock::Instance()) BlobIceBlock::Instance()->Burst();
  statusData_->Reset();
}

void BlobController::Evolve(const Ref<BlobDescription>& element, const BlobEvo& evo) {
  Become(element);
  // An element reached without ChainEvo stays what it is: EvaluateEvolution tries no rule while
  // EvoLock is set, so the old lists can remain.
  EvoLock = !evo.ChainEvo;
  if (evo.ChainEvo) LoadEvoDescriptions();
  RebuildBlob(false);
  RebuildB2DMaterial();
  RebuildShader();
  AudioManager::Play("elementEvolves");
  // Only those who were here before know their name.
  Ref<EvolutionTracker> tracker = EvolutionTracker::Instance();
  // Asked before OnBlobEvo goes out, so that a listener that records the evolution can't change
  // the answer.
  const bool sayName = tracker && tracker->ElementHasBeenEvolved(element->AtomicNumber);
  OnBlobEvo(element);
  StartRoutine(Bounce(1.4f, 0.1f, true), "Bounce");
  face_->Popup(sayName);
  ShowEvolvingEffect("Blob/EvolvingEffectTrailing.template");
}

void BlobController::ShowEvolvingEffect(const std::string& path) {
  if (!evolveEffect_) {
    evolveEffect_ = Make(path, &Owner());
    if (!evolveEffect_) return;
    evolveEffect_->SetLocalPosition({0, 0, -2});
  }
  Ref<ParticleSystem> effect = evolveEffect_->Get<ParticleSystem>();
  effect->Stop();
  effect->Play();
}

void BlobController::ExplodeEvo() {
  const BlobEvo* rule = MainDescription->Rule(BlobEvoCondition::MIXING);
  Ref<BlobDescription> next = rule ? BlobDescription::Find(rule->TargetDescription) : Ref<BlobDescription>();
  if (!next) {
    statusData_->Exploded = true;
    return;
  }
  // A copy, since the rule was found through the old MainDescription, which Evolve replaces.
  const BlobEvo evo = *rule;
  Evolve(next, evo);
}

bool BlobController::GotEvolutionForCondition(BlobEvoCondition condition) const {
  return condition != BlobEvoCondition::OFF && !EvoLock && MainDescription->Rule(condition);
}

bool BlobController::ChangeBlobDescription(const std::string& symbol, bool animate) {
  Ref<BlobDescription> element = BlobDescription::Find(symbol);
  if (!element) return false;
  Become(element);
  if (!EvoLock) LoadEvoDescriptions();
  RebuildBlob(false);
  RebuildB2DMaterial();
  RebuildShader();
  if (!animate) return true;
  // A stopped Bounce doesn't reach its last lines, so isMerging_ has to be cleared by hand;
  // otherwise contacts could stay switched off.
  StopAllRoutines();
  isMerging_ = false;
  StartRoutine(Bounce(0.6f, 0.05f, false), "Bounce");
  return true;
}

// --- Ice

bool BlobController::Frezz() {
  // Elements with a rule for cold evolve by it instead of freezing.
  if (IsGas() || MainDescription->Rule(BlobEvoCondition::COLD)) return false;
  Ref<BlobIceBlock> ice = BlobIceBlock::Instance();
  if (!ice) {
    Ref<SceneObject> made = Make("Blob/BlobIceBlock.template");
    if (!made) return false;
    ice = made->Get<BlobIceBlock>();
  }
  b2IceBlob_ = ice->Get<B2DIceBlob>();
  b2IceBlob_->Reset();
  // BuildBody takes the ice branch when both this and b2IceBlob_ are set, so they come before the
  // rebuild.
  statusData_->Frozzen = true;
  RebuildBlob(false);
  return true;
}

void BlobController::Unfrezz() {
  statusData_->Frozzen = false;
  statusData_->Coldness = 70;
  RebuildBlob(false);
  RebuildShader();
}

// --- Out of sight

void BlobController::Supend() {
  DestoryBlob();
  Owner().SetActive(false);
  if (LabCamera::Instance()) LabCamera::Instance()->SetTarget(nullptr);
}

void BlobController::Resume(const Vector3& at, bool boom) {
  Owner().SetActive(true);
  // Replaces the place that DestoryBlob kept in Supend. The rebuild below finds no body to destroy
  // and therefore uses this one.
  spawnPoint_ = at;
  Owner().SetPosition(at);
  RebuildBlob(true);
  RebuildShader();
  StartRoutine(Bounce(1.4f, 0.1f, true), "Bounce");
  if (boom) {
    AudioManager::Play("elementEvolves");
    ShowEvolvingEffect("Blob/EvolvingEffect.template");
  } else {
    CallAfter(0, Action(this, [this] { face_->SayMyName(); }));
  }
  if (LabCamera::Instance()) LabCamera::Instance()->SetTarget(&Owner());
}

// --- Alone

Routine BlobController::Bounce(float seconds, float amount, bool isMerging) {
  isMerging_ = isMerging;
  for (float t = 0; t < seconds;) {
    t += Time::DeltaTime();
    // A swing that fades out evenly: with amount 0.1 over 1.4 seconds, the scale stays within 0.95
    // and 1.05 at 0.7 seconds. The factor 30 makes nearly five swings a second.
    animationScale_ = 1 + amount * std::sin(-30 * t) * std::max(0.0f, 1 - t / seconds);
    co_await EndOfFrame();
  }
  animationScale_ = 1;
  isMerging_ = false;
}

void BlobController::NudgeWhenIdle() {
  if (blobDrag_->Draging) {
    idleTimer_ = 0;
    return;
  }
  if (!LabCamera::Instance() || IsGas() || statusData_->Frozzen) return;
  idleTimer_ += Time::DeltaTime();
  if (idleTimer_ <= 10) return;
  // The first nudge takes more than 10 seconds without a drag; starting again from 5 makes the
  // next ones follow after about 5.
  idleTimer_ = 5;
  // Let go first, or the joints would hold the blob back when it hops.
  if (MainDescription->StickyStrength != 0 && currentB2Blob_ == b2Blob_.Get())
    b2Blob_->ReleaseAllStickyJoints();
  if (currentB2Blob_)
    currentB2Blob_->Hop({0, MainDescription->ShapeType == BlobShapeType::MESH ? 5.0f : 15.0f});
  const int mood = Random::Range(0, 4);
  if (mood == 0) face_->SayMyName();
  if (mood == 1) face_->Hit();
}

}  // namespace Periodo
