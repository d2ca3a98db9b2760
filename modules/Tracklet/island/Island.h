#pragma once
// The land around the track, made when the scene begins: hills that keep away from the rails, a beach, a
// pond, the rails themselves, and what grows and stands about. The same seed gives the same island.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/scene/Component.h"

namespace Tracklet {

class Track;

// What is strewn over the land.
struct IslandThing {
  engine::Ref<engine::Mesh> m_Mesh;
  int m_Count = 10;
  float m_Size = 1;
  float m_FromTrack = 7, m_ToTrack = 100;  // units from the rails
  int m_Together = 1;                      // stand in groups of so many
  void Fields(engine::FieldVisitor& f) {
    f("m_Mesh", m_Mesh), f("m_Count", m_Count), f("m_Size", m_Size), f("m_FromTrack", m_FromTrack),
        f("m_ToTrack", m_ToTrack);
    f("m_Together", m_Together);
  }
};

class Island final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  float HeightAt(float x, float z) const;

 private:
  void MakeLand();
  void MakeRails();
  void MakeThings();
  bool IsFree(const engine::Vector3& place, const IslandThing& thing) const;
  engine::Ref<engine::SceneObject> Show(const char* name, engine::Ref<engine::Mesh> mesh,
                                        const engine::Ref<engine::Material>& material);
  void OnActiveCameraChanged(std::string type);

  int m_Seed = 7;
  float m_Radius = 165;              // of the coast
  engine::Vector3 m_Pond{0, 25, 0};  // x, radius, z
  float m_Clearing = 24;             // units around stations that stay open
  engine::Ref<engine::Material> m_Material, m_Plants;
  std::vector<IslandThing> m_Things;
  std::vector<engine::Vector3> clearings_;
  engine::Ref<Track> track_;
  engine::RandomSource random_;
};

}  // namespace Tracklet
