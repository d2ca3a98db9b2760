#pragma once
// A dropper that drips for as long as it is held. It hangs where it was let go, and leaves when the game says
// so and no finger holds it.
#include "modules/Critterdoc/faces/SpriteAnimsHelper.h"
#include "modules/Critterdoc/tools/SlidingTool.h"

namespace engine {
class Mesh;
class MeshRenderer;
}  // namespace engine

namespace Critterdoc {

class Heal_Spider;

class FlaskNew : public SlidingTool {
 public:
  engine::Event<bool> GrabCallback;      // whether it is held now
  engine::Event<float> CorrectCallback;  // it leaves; how long that takes
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  float FinishThis() override;

 protected:
  void OnTouchBegin(const VTouch& touch) override;
  void OnTouchMove(const VTouch& touch) override;
  void OnTouchHold(const VTouch& touch) override { OnTouchMove(touch); }
  void OnTouchFinish(const VTouch& touch) override;

 private:
  void MoveIt();
  engine::Routine DropSome();
  float startDelay = 2, liquidDelay = 0.25f;
  engine::Ref<engine::SceneObject> spawnDropsTransform, dropTemplate;
  engine::Ref<engine::AudioSource> DripAudioSource;
  engine::Ref<engine::Mesh> PickedMesh, StartMesh;
  engine::Ref<engine::MeshRenderer> MyMF;
  engine::Ref<SpriteAnimsHelper> LiquidSpriteAnim;
  engine::Ref<Heal_Spider> mySpider_;
  bool hasBeenPicked_ = false, isFinished_ = false;
  engine::Vector2 saveTouchPos_;
  float saveDiff_ = 0;      // how it leaned last
  bool decreased_ = false;  // which way that has changed
};

}  // namespace Critterdoc
