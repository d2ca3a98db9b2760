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

class LocalizedMeshGraphicLoader : public LocalizedGraphicLoader {
 public:
  void Fields(engine::FieldVisitor& f) override;

 protected:
  engine::Routine LoadGraphic() override;

 private:
  engine::Ref<MirelLocalization::LocalizedMeshReference> m_LocalizedMeshReference;
  engine::Ref<MirelUI::MeshGraphic> m_MeshGraphic;
};

class LocalizedSpriteGraphicLoader : public LocalizedGraphicLoader {
 public:
  void Fields(engine::FieldVisitor& f) override;

 protected:
  engine::Routine LoadGraphic() override;

 private:
  engine::Ref<MirelLocalization::LocalizedSpriteReference> m_LocalizedSpriteReference;
  engine::Ref<engine::Image> m_Image;
};

// The title as the platform's store has it, with each repaint of its screen.
class PlatformLocalizedMeshComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;

 private:
  void OnViewRepaint();
  engine::Routine Show();
  engine::Ref<MirelUI::MeshGraphic> m_MeshGraphic;
  engine::Ref<MirelLocalization::LocalizedMeshReference> m_GooglePlayLocalizedMeshReference;
  engine::Routine m_Loading;
};

// The picture of the app's product line, with each repaint of its screen.
class ProductLineMeshGraphicMultiplexer : public engine::Component {
 public:
  struct GraphicToProductLines {
    engine::Ref<engine::Mesh> m_Mesh;
    engine::Ref<engine::Sprite> m_Sprite;
    std::vector<std::string> m_ProductLines;
    void Fields(engine::FieldVisitor& f) {
      f("m_Mesh", m_Mesh), f("m_Sprite", m_Sprite), f("m_ProductLines", m_ProductLines);
    }
  };
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  GraphicToProductLines GetGraphicToBundleProductLines(const std::string& productLine) const;

 private:
  void OnViewRepaint();
  engine::Ref<GraphicMultiplexerComponent> m_GraphicMultiplexer;
  std::vector<GraphicToProductLines> m_GraphicToBundleProductLinesList;
};

}  // namespace MirelStore
