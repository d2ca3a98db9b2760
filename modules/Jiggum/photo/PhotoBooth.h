#pragma once
// Takes photos of the world, and stamps what they show into any other. While it is open the view keeps to
// whole cells.
#include <memory>
#include <string>
#include <vector>

#include "modules/Jiggum/gui/PictureGrid.h"
#include "modules/Jiggum/photo/Stamp.h"

namespace engine {
class Mesh;
class RawImage;
class RectTransform;
class Texture;
}  // namespace engine

namespace Jiggum {

class Game;

class PhotoBooth : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void Tick(float seconds, bool viewIsHeld);
  void Paint(engine::Mesh& mesh) const;  // the frame, and the stamp in it
  bool IsOpen() const { return open_; }
  bool HasStamp() const { return stamp_ != nullptr; }
  float Flash() const { return flash_; }
  void OpenPhotoPlacement(const AreaData& area);  // as if it were on a photo

  // --- Buttons
  void EnterPhotoMode();
  void LeavePhotoMode();
  void TakePhoto();
  void ClosePrint();
  void OpenAlbum();
  void PlaceStamp();

 private:
  void OnPhotoChosen(int index);
  void TickSearch(float seconds);
  void EndSearch();
  void ShowStamp();
  void ShowButtons();
  Cell Size() const;               // of what the frame holds
  engine::Vector2 Middle() const;  // where it holds whole cells
  Cell Corner() const;
  engine::Ref<engine::Texture> PictureOf(engine::Vector2 middle, Cell size) const;
  AreaData AreaInFrame() const;
  void DrawLogo(engine::Texture& photo) const;
  void PaintStamp(engine::Mesh& mesh, engine::Vector2 corner, float shown) const;

  engine::Ref<Game> m_Game;
  engine::Ref<PictureGrid> m_Album;
  std::vector<engine::Ref<Pictures::Popup>> m_Buttons;  // to take one, and to open the album
  engine::Ref<Pictures::Popup> m_StampButton, m_Print;
  engine::Ref<engine::RawImage> m_PrintImage;
  engine::Ref<engine::Texture> m_Logo;
  engine::Ref<engine::RectTransform> m_Searcher;

  bool open_ = false;
  std::vector<std::string> photos_;       // of the gallery
  std::unique_ptr<Stamp> stamp_, found_;  // the one that can be placed, and what is on the chosen photo
  float stampTime_ = 0, flash_ = 0, searchTime_ = -1;
  bool wasZoomedOut_ = false;
};

}  // namespace Jiggum
