#pragma once
// The album: photos of the device's gallery, the latest first, a page at a time.
#include "engine/render/Renderer.h"
#include "modules/Jiggum/gui/base/ScreenAlign.h"

namespace Jiggum {

// Who has asked for a picture.
class ImagePickingHandler {
 public:
  virtual ~ImagePickingHandler() = default;
  // Its larger side is at most NativeImagePicker::kMostPixels.
  virtual void OnImageLoaded(const engine::Ref<engine::Texture>& image) = 0;
  virtual void OnImageLoadCancelled() = 0;  // closed, or the file can't be read
};

class NativeImagePicker : public MasterBehaviour {
 public:
  static constexpr int kMostPixels = 512;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void SelectImage(ImagePickingHandler& handler);
  void Close();

 private:
  bool IsOpen(const TiTouch&) { return Owner().IsActive(); }
  static engine::Ref<engine::Texture> LoadImage(const std::string& file);  // none when it can't be read
  void ShowPage();
  void OnTap(engine::Vector2 point);
  void Pick(size_t index);
  int PageCount() const;

  std::vector<engine::Ref<engine::SpriteRenderer>> m_Cells;
  engine::Ref<engine::SceneObject> m_Left, m_Right, m_Close, m_Empty;
  GuiPositioner closePositioner;
  std::vector<std::string> files_;
  int page_ = 0;
  ImagePickingHandler* currentHandler_ = nullptr;
  std::shared_ptr<TouchReceiver> touchReceiver_;
  std::unique_ptr<PanGesture> pan_;
};

}  // namespace Jiggum
