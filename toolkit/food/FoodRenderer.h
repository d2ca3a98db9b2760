#pragma once
// A food that stands somewhere in a room: whole or cut, raw or cooked. Its origin is its foot.
#include <string>
#include <vector>

#include "engine/render/Renderer.h"
#include "toolkit/food/FoodMesh.h"

namespace Toolkit {

class FoodRenderer final : public engine::MeshRenderer {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override;
  void SetCooked(float cooked);  // 0..1
  void SetBoiled(float boiled);

  // "0,1,0 0.2": what lies farther that way than 0.2 is cut off.
  struct Cut {
    engine::Vector3 way;
    float reach = 0;
    void Fields(engine::FieldVisitor& f) { f("way", way), f("reach", reach); }
    void ReadText(std::string_view text);
  };

 private:
  void Lay();
  engine::Ref<FoodMesh> m_Food;
  engine::Vector3 m_Turn;  // how it lies
  std::vector<Cut> m_Cuts;
  Cooking m_Cooking = Cooking::kFried;
  float m_Cooked = 0, m_Boiled = 0;
  bool m_Floats = false;  // its origin is its middle
};

}  // namespace Toolkit
