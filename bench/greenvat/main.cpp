// All kinds of plants as they are packed: greenvat_plants CONTENT_FOLDER [OUT.png] says what a frame with ten
// of them takes apart from OpenGL, and draws them at rest, walking, wet, lit, ill and happy, and some bred
// ones.
#include <algorithm>
#include <array>
#include <chrono>
#include <cstdio>
#include <stdexcept>

#include "engine/content/Bundle.h"
#include "engine/content/Resources.h"
#include "engine/core/Random.h"
#include "engine/core/Type.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/character/CharacterAnimator.h"
#include "modules/Greenvat/character/CharacterEventReceiver.h"
#include "modules/Greenvat/figure/CharacterFigure.h"
#include "tools/author/WholeFile.h"

using namespace engine;
using namespace Greenvat;

namespace {

// Draw makes one row for each mood, in this order, and takes kCount as the number of rows. It has
// to stay last.
enum class Mood { kRest, kWalking, kWet, kLit, kIll, kHappy, kBred, kCount };
constexpr int kCell = 130;
// kApart and kHigh are a cell's width and height in world units. With kCell pixels to a width, a
// unit is 130 / 2.4, or about 54 pixels.
constexpr float kSeconds = 1 / 60.0f, kApart = 2.4f, kHigh = 2.9f;

class Subject {
 public:
  // The event receiver keeps the address of figure_, so a Subject mustn't move once it is made.
  // That is why Subjects holds pointers: a growing vector moves those and not the plants.
  Subject(const PlantHub& hub, const PlantSaveData& plant, Mood mood, const Vector3& at)
      : mood_(mood), at_(at), figure_(hub, plant, false) {
    animator_.Setup(figure_, hub, hub.BlueprintOf(plant.baseType).personality, 1);
    figure_.Body().Object().Add<CharacterEventReceiver>()->figure = &figure_;
    if (mood == Mood::kLit) figure_.SetColor({1, 0.9f, 0.62f, 1});
    if (mood == Mood::kWet) figure_.SetColor({0.72f, 0.88f, 1, 1});
    if (mood == Mood::kHappy) animator_.Play(ReactionEnum::StationLike);
    if (mood == Mood::kLit) animator_.Play(ReactionEnum::Yummy);
    if (mood == Mood::kWet) animator_.Play(ReactionEnum::Surprised);
    if (mood == Mood::kIll) animator_.Play(ReactionEnum::Puke);
    if (mood == Mood::kIll) figure_.AnimateEyeReaction("EyeSleepyLoop");
    if (mood == Mood::kIll) figure_.AnimateMouthReaction("MouthSadLoop");
    if (mood == Mood::kHappy) figure_.AnimateMouthReaction("MouthHappyLoop");
  }
  // Runs before the clips. It tells the figure how it moves, where it stands and what it looks at;
  // LateTick then goes over the animator and the figure once the clips have posed them.
  void Tick() {
    motion_.seconds = kSeconds;
    motion_.now += kSeconds;
    motion_.floorY = at_.y;
    motion_.depth = at_.z;
    if (mood_ == Mood::kWalking) {
      motion_.state = CharacterMotion::State::Walking;
      motion_.velocity = motion_.smoothVelocity = {1.6f, 0, 0};
      // 1.6 / 60 is about 0.027 units a frame.
      at_.x += 1.6f * kSeconds;
    }
    CharacterFigure::Stance stance;
    // The lift raises only the stance; at_ stays on the floor, so lifts don't add up from frame to
    // frame.
    stance.at = at_ + Vector3(0, animator_.Lift(), 0);
    stance.turn = mood_ == Mood::kWalking ? 35 : 0;
    // Walkers look far ahead to the right, the others almost straight out at the camera, which is
    // on the negative z side.
    figure_.LookAt(at_ + Vector3(mood_ == Mood::kWalking ? 6 : 0.4f, 1.3f, -8));
    figure_.Tick(stance, motion_);
    figure_.Show(at_.z);
  }
  void LateTick() {
    animator_.LateTick(kSeconds);
    figure_.LateTick();
  }

 private:
  Mood mood_;
  Vector3 at_;
  CharacterFigure figure_;
  CharacterAnimator animator_;
  CharacterMotion motion_;
};

using Subjects = std::vector<std::unique_ptr<Subject>>;

// As the world calls them: before and after the clips.
class Garden : public Component {
 public:
  void OnFrame() override {
    for (const auto& subject : *subjects) subject->Tick();
  }
  void OnLateFrame() override {
    for (const auto& subject : *subjects) subject->LateTick();
  }
  // Not owned: it points to a list in Measure or Draw. It has to be set before the first frame,
  // since OnFrame doesn't check it.
  Subjects* subjects = nullptr;
};

// Crosses a species with another from the hub. Type and one blob accessory are its own; colours,
// attributes, branches, eyes and mouth come from the partner. The partner number wraps round, so
// with 10 plants 12 means plant 2, while the id is taken from the unwrapped number: 12 + 7 = 19.
PlantSaveData Bred(const PlantHub& hub, const PlantBlueprint& species, size_t partner) {
  const std::vector<PlantBlueprint>& all = hub.Plants();
  PlantSaveData plant;
  plant.id = static_cast<int32_t>(partner) + 7;
  plant.baseType = species.type;
  plant.isCrossBred = true;
  const PlantBlueprint& other = all[partner % all.size()];
  plant.colorSetIndex = other.colorSetIndex;
  plant.breedAttributes = other.breedAttributes;
  plant.blobAccessories = {other.blobAccessory, species.blobAccessory};
  plant.branchAccessories = {other.branchAccessory, other.branchAccessory};
  plant.eyeID = other.eyeAccessory;
  plant.mouthID = other.mouthAccessory;
  return plant;
}

PlantSaveData Pure(const PlantBlueprint& species) {
  PlantSaveData plant;
  plant.baseType = species.type;
  plant.colorSetIndex = species.colorSetIndex;
  plant.breedAttributes = species.breedAttributes;
  return plant;
}

void Measure(const PlantHub& hub) {
  Subjects ten;
  const Ref<Garden> garden = SceneObject::Create("Garden")->Add<Garden>();
  garden->subjects = &ten;
  // Takes the first ten species, so the hub must have that many. Odd ones walk and even ones are
  // happy, five of each. Partners 3 to 12 give them the ids 10 to 19, all different.
  for (size_t i = 0; i < 10; ++i)
    ten.push_back(std::make_unique<Subject>(hub, Bred(hub, hub.Plants()[i], i + 3),
                                            i % 2 ? Mood::kWalking : Mood::kHappy, Vector3(0, 0, 0)));
  constexpr int kFrames = 600;
  // Thirty frames pass unmeasured, so the cost of starting up doesn't weigh on the average.
  Frame::Run(kSeconds, 30);
  double all = 0;
  for (int i = 0; i < kFrames; ++i) {
    const auto start = std::chrono::steady_clock::now();
    Frame::Run(kSeconds);
    // Nothing is drawn here, so the bounds and bent meshes that drawing would need are asked for
    // by hand. Renderers of other kinds are passed over.
    for (Renderer* renderer : Renderer::All())
      if (auto* skin = dynamic_cast<SkinnedMeshRenderer*>(renderer)) {
        skin->WorldBounds();
        skin->BentMesh();
      }
    all += std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
  }
  std::printf("ten plants: %.2f ms a frame\n", all / kFrames);
  Destroy(&garden->Owner());
}

void Draw(const PlantHub& hub, const std::string& out) {
  const std::vector<PlantBlueprint>& species = hub.Plants();
  const int columns = static_cast<int>(species.size()), rows = static_cast<int>(Mood::kCount);
  // Height follows from the width of a cell, so a unit has the same size both ways: 130 * 7 * 2.9
  // / 2.4 gives 1099 pixels for seven rows.
  Display::SetSize(kCell * columns, static_cast<int>(kCell * rows * kHigh / kApart));
  const Ref<Camera> camera = SceneObject::Create("Camera")->Add<Camera>();
  camera->orthographic = true;
  // Half the height of the view: 7 * 2.9 / 2 = 10.15 units for seven rows.
  camera->orthographicSize = static_cast<float>(rows) * kHigh / 2;
  camera->backgroundColor = Color(0.62f, 0.82f, 0.74f);
  // Puts the middle of the grid in the middle of the view. With seven rows y is -7.25, so the view
  // reaches from 2.9 down to -17.4, and each row stands 0.3 above the lower edge of its band.
  camera->Owner().SetPosition(
      {kApart * static_cast<float>(columns - 1) / 2, -kHigh * static_cast<float>(rows) / 2 + kHigh, -20});
  Subjects all;
  const Ref<Garden> garden = SceneObject::Create("Garden")->Add<Garden>();
  garden->subjects = &all;
  for (int row = 0; row < rows; ++row)
    for (size_t i = 0; i < species.size(); ++i) {
      const Mood mood = static_cast<Mood>(row);
      // Walkers start 1.2 to the left: the 45 frames below are 0.75 seconds, and 0.75 * 1.6 = 1.2
      // brings them to the middle of their cell for the picture.
      const Vector3 at(kApart * static_cast<float>(i) - (mood == Mood::kWalking ? 1.2f : 0),
                       -kHigh * static_cast<float>(row) + 0.3f, 0);
      all.push_back(std::make_unique<Subject>(
          hub, mood == Mood::kBred ? Bred(hub, species[i], i * 7 + 3) : Pure(species[i]), mood, at));
    }
  Frame::Run(kSeconds, 45);
  author::WriteWholeFile(out, Graphics::CaptureScreen()->EncodePng());
  Destroy(&garden->Owner());
}

}  // namespace

int main(int argc, char** argv) {
  // The comma prints the message and then returns 2, for wrong usage; a failure further down
  // returns 1.
  if (argc < 2) return std::fprintf(stderr, "usage: greenvat_plants CONTENT_FOLDER [OUT.png]\n"), 2;
  Types::AddFolders();
  try {
    const std::string folder = argv[1];
    // A display is opened only when a picture is wanted. Measuring runs without one.
    if (argc > 2 && !Display::Open({.headless = true, .samples = 4}))
      throw std::runtime_error("There is nothing to draw on.");
    if (argc > 2) StartRendering();
    if (!Resources::Open(folder + "/store"))
      throw std::runtime_error("There is no content in " + folder + ".");
    const std::shared_ptr<Bundle> bundle = Bundle::Open(folder + "/greenvat-resources");
    const Ref<PlantHub> hub = bundle ? bundle->Load<PlantHub>("Greenvat/PlantHub.asset") : nullptr;
    if (!hub) throw std::runtime_error("There are no plants.");
    // A fixed seed before any plant is made, so that chance falls alike in each run and two runs
    // can be compared.
    Random::Seed(5);
    argc > 2 ? Draw(*hub, argv[2]) : Measure(*hub);
    return 0;
  } catch (const std::exception& e) {
    return std::fprintf(stderr, "%s\n", e.what()), 1;
  }
}
