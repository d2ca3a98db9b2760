#pragma once
// Pictures that follow the language or the app's product line.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Mesh.h"
#include "engine/ui/Image.h"
#include "framework/pictures/canvas/MeshGraphic.h"
#include "framework/texts/LocalizedResourceReference.h"

namespace MirelStore {

// A mesh or a sprite.
struct UIGraphicalAsset {
  enum class GraphicalAssetState { Unknown, Mesh, Sprite };
  UIGraphicalAsset() = default;
  explicit UIGraphicalAsset(engine::Ref<engine::Mesh> mesh)
      : State(GraphicalAssetState::Mesh), Mesh(std::move(mesh)) {}
  explicit UIGraphicalAsset(engine::Ref<engine::Sprite> sprite)
      : State(GraphicalAssetState::Sprite), Sprite(std::move(sprite)) {}
  GraphicalAssetState State = GraphicalAssetState::Unknown;
  engine::Ref<engine::Mesh> Mesh;
  engine::Ref<engine::Sprite> Sprite;
};

// Shows either in one place.
class GraphicMultiplexerComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_MeshGraphic", m_MeshGraphic), f("m_Image", m_Image); }
  void ApplyGraphic(const engine::Ref<engine::Mesh>& mesh, int pixelsPerUnit);
  void ApplyGraphic(const engine::Ref<engine::Sprite>& sprite, float scale);

 private:
  engine::Ref<MirelUI::MeshGraphic> m_MeshGraphic;
  engine::Ref<engine::Image> m_Image;
};

// Loads the picture of the current language, again whenever that one changes. What is seen stays until then.
class LocalizedGraphicLoader : public engine::Component {
 public:
  void OnEnable() override;
  void Load();

 protected:
  virtual engine::Routine LoadGraphic() = 0;

 private:
  void OnLocaleDidChange(const MirelLocalization::Locale&, const MirelLocalization::Locale&) { Load(); }
  engine::Routine m_Loading;
  engine::Listening heard_;
};

}  // namespace MirelStore
