/*
 * Provides a scene built in code: a camera and three coloured blocks that sway and hop when
 * touched. AddPlayground registers a finder that answers to the name "Playground" alone and
 * returns null for other paths. Build then creates the objects, and from there each block runs
 * itself from its own OnFrame.
 */
#include "app/main/Playground.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneContent.h"
#include "engine/scene/World.h"

using namespace engine;

namespace {

// Sways, and hops when it is touched.
struct Block : Component {
  void OnFrame() override {
    for (const Touch& touch : Input::Touches())
      if (touch.phase == TouchPhase::kBegan && IsAt(touch.position)) Hop();
    // Runs from 1 down to 0 in half a second and stops there.
    hop = MoveTowards(hop, 0, Time::DeltaTime() * 2);
    // Swings 5 degrees to either side. Adding x to the angle puts blocks at different places out
    // of step.
    float sway = std::sin(static_cast<float>(Time::Now()) * 2 + Owner().Position().x) * 5;
    Owner().SetLocalEulerAngles({0, 0, sway});
    // Half a sine wave: a hop of 1 gives height 0, 0.5 gives the top at 2, and 0 is back on the
    // ground.
    Owner().SetPosition({Owner().Position().x, std::sin(hop * kPi) * 2, 0});
  }
  bool IsAt(Vector2 point) const {
    // The depth of 10 spans the gap between the camera at z -10 and the blocks at z 0.
    Vector3 place = Camera::Main()->ScreenToWorld({point.x, point.y, 10});
    return Get<Renderer>()->WorldBounds().Contains({place.x, place.y, 0});
  }
  void Hop() {
    hop = 1;
    Log::Info(OwnerName() + " hops");
  }
  float hop = 0;
};

struct Home : Component {
  void OnFrame() override {
    if (Input::KeyWentDown(Key::kEscape)) Application::MoveToBackground();
  }
};

SceneObject* MakeBlock(const char* name, float x, const Color& color) {
  Ref<SceneObject> object = SceneObject::Create(name);
  object->SetPosition({x, 0, 0});
  auto renderer = object->Add<MeshRenderer>();
  renderer->SetSharedMesh(Mesh::Quad(2, 2));
  renderer->SetSharedMaterial(MakeAsset<Material>("Mirel/Transparent Color"));
  renderer->SharedMaterial()->SetMainColor(color);
  object->Add<Block>();
  return object.Get();
}

class Playground : public SceneContent {
 public:
  std::string AssetPath() const override { return "Assets/Playground.scene"; }
  std::vector<SceneObject*> Build() override {
    Ref<SceneObject> camera = SceneObject::Create("Camera");
    camera->SetTag("MainCamera");
    camera->SetPosition({0, 0, -10});
    camera->Add<Camera>()->backgroundColor = {0.98f, 0.86f, 0.62f};
    camera->Add<Home>();
    return {camera.Get(), MakeBlock("Red", -3, {0.9f, 0.36f, 0.3f}),
            MakeBlock("Blue", 0, {0.27f, 0.56f, 0.78f}), MakeBlock("Green", 3, {0.45f, 0.69f, 0.36f})};
  }
};

}  // namespace

void AddPlayground() {
  SceneContent::AddFinder([](const std::string& path) -> std::shared_ptr<SceneContent> {
    return path == "Playground" ? std::make_shared<Playground>() : nullptr;
  });
}
