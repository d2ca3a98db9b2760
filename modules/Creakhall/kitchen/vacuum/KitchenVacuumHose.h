#pragma once
// What is seen of a trunk: bulges that travel through it, a nozzle that flaps, and things that are drawn out
// as they vanish in it.
#include <memory>

#include "engine/animation/Curve.h"
#include "engine/render/Renderer.h"
#include "modules/Creakhall/kitchen/vacuum/ISuctionable.h"
#include "toolkit/loop/SubComponent.h"

namespace Creakhall {

class KitchenVacuum;

class KitchenVacuumSubComponent : public Toolkit::SubComponent {
 public:
  void Init() override;
  KitchenVacuum* vacuum = nullptr;
};

class KitchenVacuumHose : public KitchenVacuumSubComponent {
 public:
  static constexpr size_t kMostPoints = 3;
  // Somebody on the way through. Its place is a share of the way from the nozzle to the far end.
  struct HosePoint {
    float scale = 0, scaleTarget = 1, place = 0, speed = 0;
    const engine::Curve* followedCurve = nullptr;
    float followCurveTime = 0;
    bool isSuction = true;
    void SetTime(float t) { place = isSuction ? t : 1 - t; }
    void FollowCurve(const engine::Curve& curve);
    void InvertDirection();  // back where it came from
    bool HasReachedEnd() const;
  };
  using Point = std::shared_ptr<HosePoint>;
  void Fields(engine::FieldVisitor& f) override {
    f("targetRenderer", targetRenderer), f("transforms", transforms);
  }
  void Tick() override;
  Point AddPoint(float scale, bool isSuction);  // none: there are enough

 private:
  void Move(HosePoint& point) const;
  engine::Vector3 PlaceOf(float share) const;
  void Flap();
  engine::Ref<engine::Renderer> targetRenderer;
  std::vector<engine::Ref<engine::SceneObject>> transforms;  // the nozzle first
  std::vector<Point> hosePoints_;
  engine::Vector4 positions_[kMostPoints];  // where each swells, and how far
  float vaccumingFlappingLerp_ = 0, flapTime_ = 0;
};

// Draws out what doesn't know how to be sucked in: meanwhile it has materials that give way.
class KitchenVacuumSuctionRendering : public KitchenVacuumSubComponent, public ISuctionable {
 public:
  struct MaterialTranslator {
    engine::Ref<engine::Material> material, suctionVersion;
    void Fields(engine::FieldVisitor& f) { f("material", material), f("suctionVersion", suctionVersion); }
  };
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  ISuctionable* OnSuctionStart(engine::SceneObject& object);
  void OnSuctionEnd();
  void Suction(const engine::Vector3& position, const engine::Vector3& direction) override;

 private:
  struct TranslatedMaterial {
    engine::Ref<engine::Renderer> renderer;
    engine::Ref<engine::Material> originalMaterial, materialInstance;
  };
  const MaterialTranslator* GetTranslatedMaterial(const engine::Material& material) const;
  std::vector<MaterialTranslator> materials;              // by their shaders
  engine::Curve suctionSizeCurve{"0:0 0.15:0.5 0.45:3"};  // how far it is drawn in
  engine::Curve suctionLoopCurve{"0:-1 0.06:1 0.12:-1 loop"};
  std::vector<TranslatedMaterial> translatedMaterials_;
  engine::Ref<engine::SceneObject> suctionedTrans_;
  float suctionTime_ = 0;
};

}  // namespace Creakhall
