#pragma once
// The album: photos of the device's gallery, the latest first, a page at a time.
#include "engine/render/Renderer.h"
#include "modules/Jiggum/gui/base/ScreenAlign.h"

namespace Jiggum {

class ImagePicker : public MasterBehaviour {
 public:
  using OnPicked = engine::Delegate<void(const engine::Ref<engine::Texture>&)>;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void SelectImage(OnPicked onPicked);  // called with none when a child closes the album
  void Close();

 private:
  bool IsOpen(const TiTouch&) { return Owner().IsActive(); }
  static engine::Ref<engine::Texture> LoadImage(const std::string& file);
  void ShowPage();
  void OnTap(engine::Vector2 point);
  void Pick(size_t index);
  int PageCount() const;

  std::vector<engine::Ref<engine::SpriteRenderer>> m_Cells;
  engine::Ref<engine::SceneObject> m_Left, m_Right, m_Close, m_Empty;
  std::vector<std::string> files_;
  int page_ = 0;
  OnPicked onPicked_;
  std::shared_ptr<TouchReceiver> touchReceiver_;
  std::unique_ptr<PanGesture> pan_;
};

}  // namespace Jiggum
