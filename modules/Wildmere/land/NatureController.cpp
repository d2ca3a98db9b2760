/*
 * Sets up the landscape and passes changes on to its segments. OnStart turns the fields into a
 * MapConfig, creates the map, then the segments, then the vegetation, and finally enters the first
 * view. From then on, updates of the map reach the ground meshes through OnSegmentsUpdated, and
 * SetViewMode switches camera, animals, food and quality together. The remaining methods answer
 * questions about places on the square map, which runs from 0 to Size on both axes.
 */
#include "modules/Wildmere/land/NatureController.h"

#include "engine/core/Random.h"
#include "engine/device/Quality.h"
#include "engine/render/Material.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/land/TextureController.h"
#include "modules/Wildmere/plants/SubFoilageController.h"
#include "modules/Wildmere/plants/TreeController.h"

using namespace engine;

namespace Wildmere {

void NatureController::Fields(FieldVisitor& f) {
  f("Size", Size), f("Segments", Segments), f("SubSegments", SubSegments), f("MaxY", MaxY), f("MinY", MinY);
  f("MaxDiff", MaxDiff), f("EdgeMinY", EdgeMinY), f("WaterLevel", WaterLevel),
      f("MountainLevel", MountainLevel), f("BeachOffset", BeachOffset);
  f("RandomScale", RandomScale), f("RandomOctaves", RandomOctaves), f("RandomPersistence", RandomPersistence);
  f("RandomResolution", RandomResolution), f("RandomStartFactor", RandomStartFactor),
      f("RandomMaxFactor", RandomMaxFactor);
  f("Segment", Segment), f("HighResWater", HighResWater), f("HighWaterLayers", HighWaterLayers),
      f("LowWaterLayers", LowWaterLayers), f("WaterDepth", WaterDepth);
  f("HighResZoomViewQualitySettings", HighResZoomViewQualitySettings),
      f("AntialiasingFilter", AntialiasingFilter), f("ViewMode", ViewMode);
}

MapConfig NatureController::MakeConfig() {
  // Also kept in the member, so it is only valid once the config has been made.
  WaterLayers = Passes(HighResWater) ? HighWaterLayers : LowWaterLayers;
  return {.segments = Segments,
          .subSegments = SubSegments,
          .waterLayers = WaterLayers,
          .size = Size,
          .maxY = MaxY,
          .minY = MinY,
          .edgeMinY = EdgeMinY,
          .edgeTextureScale = 2 / Size,
          .waterLevel = WaterLevel,
          .mountainLevel = MountainLevel,
          .waterDepth = WaterDepth,
          .randScale = RandomScale,
          .randOctaves = RandomOctaves,
          .randPersistence = RandomPersistence,
          .randResolution = RandomResolution,
          .randStartFactor = RandomStartFactor,
          .randMaxFactor = RandomMaxFactor,
          .maxDiff = MaxDiff};
}

void NatureController::OnStart() {
  const MapConfig config = MakeConfig();
  Get<TextureController>()->Init(*this);
  GlobalProperties().SetFloat("_WorldSize", Size);
  // A first failure is met by destroying the current map and trying again; only a second one is
  // put down to the sizes.
  if (!WildmereLib::CreateMap(config)) {
    WildmereLib::DestroyCurrentMap();
    if (!WildmereLib::CreateMap(config)) throw std::runtime_error("The landscape has impossible sizes.");
  }
  // Must come before plants are handed to AddTreeToSegment or AddSubFoilageToSegment, which look
  // their segment up.
  CreateSegments();
  WaterPlane = Plane({0, 1, 0}, {Owner().Position().x, WaterLevel, Owner().Position().z});
  WildmereLib::OnSegmentsUpdated.Add(this, &NatureController::OnSegmentsUpdated);
  TreeController::Instance()->GenerateVegetation();
  // Forced, because the mode already equals the field and the call would otherwise return at once.
  SetViewMode(ViewMode, true);
}
void NatureController::OnDestroy() {
  WildmereLib::DestroyCurrentMap();
  GlobalProperties().Remove(PropertyOf("_WorldSize"));
}

void NatureController::CreateSegments() {
  for (int row = 0; row < Segments; ++row)
    for (int column = 0; column < Segments; ++column) {
      // Row by row, so the id is also the place in segmentControllers_, and it agrees with
      // GetSegementID: with 8 segments a side, column 3 in row 2 is 19.
      const int id = column + row * Segments;
      const Ref<NatureSegment> segment = Instantiate(Segment, &Owner());
      segment->Owner().SetName("Segment_" + std::to_string(id));
      segment->Init(id, column, row, Segments, *this);
      segmentControllers_.push_back(segment);
    }
}

void NatureController::SetViewMode(NatureViewMode mode, bool force) {
  if (mode == ViewMode && !force) return;
  ViewMode = mode;
  CameraController& cameras = *CameraController::Instance();
  const bool isOverView = mode == NatureViewMode::OverView;
  IMainCameraController& camera = isOverView ? cameras.OverviewCamera() : cameras.ZoomviewCamera();
  CullingCamera = &camera.GetCullableCamera();
  cameras.SetMainCamera(camera);
  if (isOverView) {
    AnimalController::Instance()->ShowOverViewAnimals();
    SubFoilageController::Instance()->DeactivateFood();
    Quality::SetLevel(0);
  } else {
    AnimalController::Instance()->ShowZoomViewAnimals();
    SubFoilageController::Instance()->ActivateFood();
    Quality::SetLevel(Passes(HighResZoomViewQualitySettings) ? 2 : 1);
  }
  // After SetLevel, since it changes the settings of the level that is current by then.
  if (Passes(AntialiasingFilter)) Quality::Current().antiAliasing = 4;
  // Last, when mode, camera and quality are already the new ones.
  ForceFrezzAllSegments();
}

void NatureController::OnSegmentsUpdated(int length, float, float) {
  ++GroundVersion;
  const std::vector<int> segments = WildmereLib::GetSegmentRegister();
  // Only the first `length` entries of the register belong to this update.
  for (int i = 0; i < length; ++i) GetSegement(segments[static_cast<size_t>(i)]).UpdateGroundMesh();
}
void NatureController::ForceUpdateAllSegments() {
  for (const Ref<NatureSegment>& segment : segmentControllers_) segment->UpdateGroundMesh();
}
void NatureController::ForceFrezzAllSegments() {
  for (const Ref<NatureSegment>& segment : segmentControllers_) {
    segment->FrezzTrees();
    segment->FefrezzSubFoilage();
  }
}
void NatureController::AddTreeToSegment(int segmentId, TreeObjectInstance& obj) {
  ++TreeVersion;
  GetSegement(segmentId).AddTree(obj);
}
void NatureController::AddSubFoilageToSegment(int segmentId, SubFoilageInstance& obj) {
  GetSegement(segmentId).AddSubFoilage(obj);
}

// --- Places

int NatureController::GetSegementID(Vector2 pos) const {
  // Not clamped, so the position has to be on the map: x equal to Size would already count as the
  // next row's first segment. With a Size of 100 and 8 segments a side is 12.5, and (30, 20) gives
  // 2 + 8 * 1 = 10.
  const float side = Size / static_cast<float>(Segments);
  return FloorToInt(pos.x / side) + Segments * FloorToInt(pos.y / side);
}

// The padding may be at most half of Size, or the two limits cross.
Vector2 NatureController::PosSafe2D(Vector2 pos, float padding) const {
  return {Clamp(pos.x, padding, Size - padding), Clamp(pos.y, padding, Size - padding)};
}
bool NatureController::IsSafePos(Vector2 pos, float padding) const {
  // The limits themselves count as inside, so what PosSafe2D returns passes with the same padding.
  return pos.x >= padding && pos.y >= padding && pos.x <= Size - padding && pos.y <= Size - padding;
}

Vector2 NatureController::PosSafe2DWithScatter(Vector2 pos, float padding) const {
  // Positions outside are spread over a strip instead of lining up on the limit. With a Size of
  // 100 and a padding of 5, those below 5 land between 5 and 15; those above 95 land between 85
  // and 90 for x, and between 85 and 95 for y.
  auto into = [&](float v, float least) {
    if (v < padding) return padding + Random::Range(0.0f, 2 * padding);
    return v > Size - padding ? Size - padding - Random::Range(least, 2 * padding) : v;
  };
  const float x = into(pos.x, padding);
  return {x, into(pos.y, 0)};
}

Vector3 NatureController::GetClosesEdge(const Vector3& pos) const {
  // Measured from the middle of the map, the larger offset tells the nearest side. With a Size of
  // 100, (90, 60) has offsets 40 and 10, so x becomes 100 and z stays. Equal offsets choose a z
  // side.
  const float x = pos.x - Size * 0.5f, z = pos.z - Size * 0.5f;
  if (std::abs(x) > std::abs(z)) return {x > 0 ? Size : 0, pos.y, pos.z};
  return {pos.x, pos.y, z > 0 ? Size : 0};
}
Vector3 NatureController::GetClosestEdgeNormal(const Vector3& pos) const {
  const float x = pos.x - Size * 0.5f, z = pos.z - Size * 0.5f;
  // Has to choose the side just as GetClosesEdge does, so that edge and normal belong together.
  // The normal points into the map: (-1, 0, 0) at the side where x is Size.
  if (std::abs(x) > std::abs(z)) return {x > 0 ? -1.0f : 1.0f, 0, 0};
  return {0, 0, z > 0 ? -1.0f : 1.0f};
}

Vector3 NatureController::PlaceOf(Vector2 position, float radius, int mask) {
  // Asking for the base class accepts owners of every kind; circles without an owner are skipped.
  const auto found = CollisionRefObject::GetAll<CollisionRefObject>(position, radius, mask);
  // The first owner in the library's order, not the nearest. A default vector stands for none, so
  // callers cannot tell it from a real place with the same values.
  return found.empty() ? Vector3() : InWorld(found.front()->CollisionPosition);
}

}  // namespace Wildmere
