/*
 * Declares the tile that stands for one world file, or for a new world if the file is empty. A
 * grid calls Prepare first, then LoadImage, and can poll DidLoadImage to learn when the loading
 * has ended.
 */
#pragma once
// A world's tile.
#include <string>

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace engine {
class RawImage;
}

namespace Gizmoro {

class GridManager;

class LevelButton : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void Prepare(GridManager& grid, const std::string& file, engine::Vector2 place);
  const std::string& File() const { return file_; }
  void LoadImage();
  bool DidLoadImage() const { return didLoadImage_; }
  void SetDeleteMode(bool active);
  // Only sets the goal; OnFrame moves the tile there if a grid was given.
  void MoveIntoPlace(engine::Vector2 place) { place_ = place; }
  virtual void OnClick();
  void OnDeleteClick();  // the second one deletes

 protected:
  // Open to subclasses, which may set it without Prepare.
  std::string file_;

 private:
  engine::Routine Load();
  engine::Ref<engine::RawImage> picture;
  engine::Ref<engine::SceneObject> spinner, deleteButton, armed;
  engine::Ref<GridManager> grid_;
  engine::Vector2 place_;
  bool deleteModeOn_ = false, didLoadImage_ = false;
};

}  // namespace Gizmoro
