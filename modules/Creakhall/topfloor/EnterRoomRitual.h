#pragma once
// The show that opens the attic and closes every puzzle. Two clips move stand-ins; the real things (the
// selector, the plates' rings, the mask that hides what is over) follow them.
#include "engine/animation/Animation.h"
#include "modules/Creakhall/topfloor/MagicObject.h"
#include "modules/Creakhall/topfloor/MorphingBody.h"
#include "modules/Creakhall/topfloor/Plates.h"

namespace Creakhall {

class TopFloorEnterRoomRitual : public Toolkit::MasterBehaviour {
 public:
  enum class State { None, Opening, Ending };
  using Object = engine::Ref<engine::SceneObject>;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;
  void StartIntroRitual();
  void SkipIntroRitual();  // all is where it belongs
  void StartEndRitual();   // the puzzle leaves, and then the selector comes in
  void ShowMagicObjectMask();
  void HideMagicObjectMask() { endRitualMagicObjectMaskTransform->SetActive(false); }
  bool IsAnimating() const { return state_ != State::None; }
  engine::Vector3 GetMainObjectPosition() const { return mainObject->Position(); }
  // The main object becomes what the selector looks like.
  void TransitionToSelectedMagicObject();

 private:
  struct EnterRoomObjectInfo {
    Object animatedTransform;                                   // moved by the clips
    MagicObjectType magicObjectType = MagicObjectType::None;    // whose colour it has; or
    TopFloorPlateTarget plateType = TopFloorPlateTarget::None;  // whose ring follows it
    Object targetTransform;
    void Fields(engine::FieldVisitor& f) {
      f("animatedTransform", animatedTransform), f("magicObjectType", magicObjectType);
      f("plateType", plateType);
    }
  };
  // What covers a puzzle that is carried away.
  struct MaskInfo {
    Object maskConfiguration;
    MagicObjectType magicObjectType = MagicObjectType::None;
    void Fields(engine::FieldVisitor& f) {
      f("maskConfiguration", maskConfiguration), f("magicObjectType", magicObjectType);
    }
  };
  void ShowRig(bool shown) { openingSequenceIntroAnimation->Owner().SetActive(shown); }
  void CopyPoses();
  void DoEnd(bool animate);
  void ShowMainObject(float share);
  const MaskInfo& GetMaskInfo(MagicObjectType type) const;

  // mainObject: has no shape yet at first, and flows into that of the selector.
  Object endRitualMagicObjectMaskTransform, mainObject, ring;
  engine::Ref<engine::SkinnedMeshRenderer> mainObjectRenderer;
  MorphingBody body_;
  engine::Color shapelessColor{1, 0.95f, 0.8f, 1};
  engine::Color startingColor{0.06f, 0.03f, 0.14f, 1};  // of the dark at first
  float introDuration = 10;
  std::vector<EnterRoomObjectInfo> objectInfos;
  std::vector<MaskInfo> maskInfos;
  engine::Ref<engine::Animation> openingSequenceIntroAnimation;
  engine::Curve ringAppearCurve{"0:0 0.6:1.15 1:1"};

  State state_ = State::None;
  float shapeTime_ = -1;  // below 0: it isn't changing
  bool isFadingInRing_ = false;
  Toolkit::OwnShadow shadow_;
  AudioManager::Source ribbonSource_;
};

// What the clips say.
class TopFloorEnterRoomRitualAnimationEvents : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;

 private:
  void MagicObjectShapeChange();
  void TriggerAppearSound();
  void PlateLanding(int plateNumber);
  void PlateLifting(int plateNumber);
  void AllPlatesLifting();
};

}  // namespace Creakhall
