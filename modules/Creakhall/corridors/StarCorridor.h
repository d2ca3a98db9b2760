/*
 * Declares the corridor that follows the player along a rail, and the components around it: a
 * falling star, a moon, the case that steps its moons on, star pictures and a tilting scope. The
 * case holds its moons and calls into them; the corridor has no link to the toys. Members with a
 * trailing underscore are worked out at run time and are not passed to Fields.
 */
#pragma once
// The way up to the attic. Its boards crack away as the player climbs, until he walks under the open sky.
#include "engine/particles/ParticleSystem.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/TrailRenderer.h"
#include "modules/Creakhall/game/Room.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Creakhall {

class MovementControllerRail;

class TopFloorCorridor : public Corridor {
 public:
  using Object = engine::Ref<engine::SceneObject>;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Tick() override;

 private:
  // One board with its start and its goal. Positions are in the world, rotations are local.
  struct PlankData {
    Object plankTransform;
    // targetPos lacks the gradient, which Move adds from the plank's index.
    engine::Vector3 initPos, targetPos;
    engine::Quaternion initRot, targetRot;
    float lerpSpeed = 5;  // a second
    // True while the plank is past crackOpenAtTime, even in groups that show no particles.
    bool particlesSpawned = false;
  };
  using Planks = std::vector<PlankData>;
  static Planks PlanksOf(const Object& group, float way);
  float PlankProgress(const Planks& planks, size_t index) const;
  void Move(Planks& planks, float gradientDirection, bool turns, bool showsCracks);
  void Crack(const engine::SceneObject& plank);

  // All times are shares of the rail.
  float lerpStartTime = 0.3f, lerpEndTime = 0.5f, lerpStepOffset = 0, crackOpenAtTime = 0.1f;
  // The two gradient offsets are distances in height, not times. By default the planks hide at
  // 0.6, after their way ends at 0.5, which leaves them time to fly off.
  float startGradientOffset = 0, EndGradientOffset = 0, hidePlanksAtTime = 0.6f, hideWindowWallAtTime = 0.5f;
  float colorLerpStartTime = 0.3f, colorLerpEndTime = 0.5f, windowRimLerpStartTime = 0.3f,
        windowRimLerpEndTime = 0.5f;
  Object outsideDownPlanksGroup, outsideUpPlanksGroup, insidePlanksGroup, planksHideGroup,
      windowWallHideGroup, crackParticlesGroup;
  std::vector<engine::Ref<engine::ParticleSystem>> crackParticles;
  engine::Ref<engine::Material> planksMaterial, stairsMaterial;
  engine::Color planksMatEndColor, stairsEndColor;
  engine::Ref<engine::Renderer> windowRim;

  Planks outsideDownPlanks_, outsideUpPlanks_, insidePlanks_;
  engine::Ref<MovementControllerRail> movement_;
  float playerSplineTime_ = 0;
};

class TopFloorCorridorFallingStar : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  engine::Routine Fall();
  engine::Ref<engine::SceneObject> starObject, characterTransform;
  engine::Ref<engine::TrailRenderer> starTrail;
  // Lower and upper bounds, drawn from for each fall: seconds for the first two, distances for the
  // next two, degrees for the last. The negative Y is what makes the star fall.
  engine::Vector2 fallDuration{1, 2}, fallInterval{3, 8}, fallDistanceRangeX{30, 50},
      fallDistanceRangeY{-15, -5}, characterRotRange{-20, 20};
  float trailWidth = 1;
  // Read over the share of the fall: full size at 0.3, nothing at 1. The trail's width uses it
  // too.
  engine::Curve scaleCurve{"0:0 0.3:1 1:0"};
};

// --- Toys

// Shows one phase, and a sleepy face when it is full.
class TopFloorCorridorMoonCaseMoon : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void TouchFeedback();
  void TurnToPhase(const engine::Curve& curve);
  // Public because the moon case tests touches against it; set in Setup.
  engine::Ref<engine::Collider3D> col;
  // moonRotY is the goal of the turn, not the angle shown now. The case lowers it by turnAmount on
  // a touch.
  float moonRotY = 0, turnAmount = 45;  // degrees

 private:
  struct Dots {
    engine::Ref<engine::Renderer> renderer;
    float initSpeed = 10, slowing = 40, speed = 10;  // degrees a second
    void Turn();
  };
  engine::Routine Turn(engine::Curve curve);
  engine::Routine Bounce();
  engine::Ref<engine::SceneObject> moonTransform;
  engine::Ref<engine::ParticleSystem> touchPS;
  // speed starts equal to initSpeed, so the dots do not begin as if just touched.
  Dots orbitDots1{nullptr, 10, 40, 10}, orbitDots2{nullptr, 15, 60, 15};
  float bobAmount = 0.08f, bobSpeed = 1.5f, bobStartOffset_ = 0;
  engine::Curve touchScaleCurve{"0:1 0.1:1.25 0.3:0.9 0.5:1.05 1:1"};
  engine::Vector3 initPos_;
  // Two handles, so that a turn and a bounce can run together and be restarted singly.
  engine::Routine turn_, bounce_;
};

// One touch, and all moons go on to their next phase, and the one in the sky too.
class TopFloorCorridorMoonCase : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void OnMoonTouch(TopFloorCorridorMoonCaseMoon& moon);
  engine::Routine TurnMoons();
  engine::Ref<engine::SceneObject> playerTransform, skyMoonGroup, skyMoonTurnObject;
  engine::Curve moonRotCurve = engine::Curve::Ease(0, 1);
  std::vector<engine::Ref<TopFloorCorridorMoonCaseMoon>> moons;
  engine::Routine turning_;
};

// Stars that a touch joins to a picture, or parts again.
class TopFloorCorridorStarConstellation : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

 private:
  struct Constellation {
    engine::Ref<engine::LineRenderer> lineRenderer;
    std::vector<engine::Ref<engine::SceneObject>> stars;
    // One speed per star, in the same order; not loaded but drawn in SetupStars.
    std::vector<float> starsRotSpeed;
    void Fields(engine::FieldVisitor& f) { f("lineRenderer", lineRenderer), f("stars", stars); }
  };
  void SetupStars();
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Routine FadeLines(float width);
  engine::Ref<engine::ParticleSystem> touchPS;
  std::vector<Constellation> constellations;
  float lineWidth = 1;
  engine::Vector2 starsRotSpeedRange{-15, 15};
  bool isVisible = true;
  std::vector<engine::Ref<engine::Collider3D>> starColliders_;
  engine::Routine fade_;
};

// Tilts on to its next angle.
class TopFloorCorridorStarScope : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Routine Tilt(float degrees);
  engine::Ref<engine::Collider3D> col_;
  engine::Ref<engine::SceneObject> tiltTransform;
  engine::Curve tiltCurve = engine::Curve::Ease(0, 1);
  engine::Vector3 tiltAxis{1, 0, 0};
  std::vector<float> tiltRotX;  // degrees
  // Points into tiltRotX. Entry 0 is not applied at the start: tiltTransform keeps its rotation
  // from the scene until the first touch.
  size_t currentTiltIndex_ = 0;
  engine::Routine tilt_;
};

}  // namespace Creakhall
