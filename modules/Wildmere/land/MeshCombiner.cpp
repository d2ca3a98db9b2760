/*
 * Keeps a joint mesh of a segment's resting plants and rebuilds it only when needed. Draw compares
 * what the mesh holds with each plant's present state; a changed view, changed ground or a
 * destroyed plant asks for a rebuild, too. Plant and combiner point to each other from Add on, and
 * whichever is destroyed first undoes the tie.
 */
#include "modules/Wildmere/land/MeshCombiner.h"

#include "engine/render/Graphics.h"
#include "modules/Wildmere/land/WildmereLib.h"

using namespace engine;

namespace Wildmere {

const Ref<Mesh>& ShadowDisc() {
  // Never destroyed, so it outlasts whatever still draws with it at the end of the program.
  static const Ref<Mesh>& disc = *new Ref<Mesh>(Mesh::Quad(2, 2));
  return disc;
}

Matrix4 NatureObjectInstance::ShadowPlace() const {
  float radius = ShadowRadius() * Scale.x * ViewScale();
  Vector2 at = OnMap(Positions);
  // The rightmost rotation acts first: it lays the upright disc flat, then the other tilts it to
  // the slope. The small lift keeps it from sinking into the ground.
  return Matrix4::Compose(
      InWorld(at, WildmereLib::GetDepth(at) + 0.05f),
      Quaternion::FromTo({0, 1, 0}, WildmereLib::GetNormal(at)) * Quaternion::Euler(90, 0, 0),
      {radius, radius, 1});
}

NatureObjectInstance::~NatureObjectInstance() {
  if (!combiner_) return;
  std::erase_if(combiner_->plants_, [this](const MeshCombiner::Entry& entry) { return entry.plant == this; });
  combiner_->isOld_ = true;
}

MeshCombiner::~MeshCombiner() {
  for (const Entry& entry : plants_) entry.plant->combiner_ = nullptr;
}

// The first texture coordinate says how high above its foot each point is: so much the wind moves it.
static Ref<Mesh> CombineSwaying(const std::vector<Mesh::Part>& parts) {
  Ref<Mesh> all = Mesh::Combine(parts);
  // Refilled one by one, so its size is also the index of the next point. This relies on the
  // points being in the order of the parts.
  all->uv.clear();
  for (const Mesh::Part& part : parts)
    for (size_t i = part.mesh->positions.size(); i > 0; --i)
      all->uv.push_back({all->positions[all->uv.size()].y - part.place.Translation().y, 0});
  return all;
}

void MeshCombiner::Add(NatureObjectInstance& plant) {
  // Needs no isOld_: an entry starts as not combined, so the next Draw notices a resting plant by
  // itself.
  plants_.push_back({&plant});
  plant.combiner_ = this;
}

void MeshCombiner::Draw(bool isOverView, MeshRenderer& plants, MeshRenderer& shadows) {
  isOld_ |= isOverView != isOverView_;
  isOverView_ = isOverView;
  for (const Entry& entry : plants_) isOld_ |= entry.isCombined != entry.plant->IsResting;
  if (isOld_) {
    std::vector<Mesh::Part> resting, dark;
    for (Entry& entry : plants_) {
      // Set for unseen plants as well; otherwise they would differ from their state each frame and
      // force a rebuild every time.
      entry.isCombined = entry.plant->IsResting;
      if (!entry.isCombined || !IsSeen(entry)) continue;
      resting.push_back({entry.plant->GetMesh(), entry.plant->Place()});
      if (entry.plant->ShadowRadius() > 0) dark.push_back({ShadowDisc(), entry.plant->ShadowPlace()});
    }
    plants.SetSharedMesh(resting.empty() ? nullptr : CombineSwaying(resting));
    shadows.SetSharedMesh(dark.empty() ? nullptr : Mesh::Combine(dark));
    isOld_ = false;
  }
  for (const Entry& entry : plants_) {
    if (entry.isCombined || !IsSeen(entry)) continue;
    Graphics::DrawMesh(entry.plant->GetMesh(), entry.plant->Place(), plants.SharedMaterial(),
                       plants.Owner().Layer());
    if (entry.plant->ShadowRadius() > 0)
      Graphics::DrawMesh(ShadowDisc(), entry.plant->ShadowPlace(), shadows.SharedMaterial(),
                         shadows.Owner().Layer());
  }
}

}  // namespace Wildmere
