#pragma once
// Pictures that differ with the language, the platform and the product.
#include <string>
#include <vector>

#include "framework/parents/screens/widgets/Graphics.h"

namespace MirelStore {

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
