// Photos of the jelly world. Each carries what it shows, and can be stamped into any world.
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "engine/ui/RawImage.h"
#include "framework/mirelphoto/CameraRoll.h"
#include "modules/Jiggum/Game.h"
#include "modules/Jiggum/photo/BlockCode.h"

using namespace engine;

namespace Jiggum {

// Takes photos of the world that carry their contents as a block code, and stamps such photos back
// into a world. TakePhoto renders the framed cells, adds the logo and the code made by AreaAround,
// saves the result and shows it as a print. The way back leads from OpenAlbum through
// OnPhotoChosen, which reads the code into stamp_, to PlaceStamp. PhotoMiddle keeps capture and
// stamping on the same grid, and stamp_ decides whether the frame takes its size from the stamp or
// from the zoom.
static constexpr int kPicture = 457;      // how many rows of a photo show the world
static constexpr size_t kMostPhotos = 18;  // of the gallery, the newest first
static constexpr float kFlash = 0.83f, kStampAppears = 0.6f;

// --- Modes

void Game::EnterPhotoMode() {
  // Comes first, because it can set Mode::Normal, which would undo PhotoCapture.
  LeaveCharacterMode();
  inventory_.SetOpen(false);
  SetMode(Mode::PhotoCapture);
  ShowTools();
}

void Game::LeavePhotoMode() {
  // Without the stamp, PhotoMiddle and the frame go back to the size given by the zoom.
  stamp_.reset();
  m_Album->Hide();
  m_Print->Show(false);
  SetMode(Mode::Draw);
  ShowTools();
}

// The middle of the frame lies so that it shows whole cells.
Vector2 Game::PhotoMiddle() const {
  const Vector2 at = camera_.Position();
  const int wide = stamp_ ? stamp_->area.Width() : PhotoSize().x;
  // An odd width needs a cell's middle, an even one a grid corner. From (3.3, 8.2), width 7 gives
  // (3.5, 8.5) and width 14 gives (3, 8). The width decides for both axes, so width and height
  // must be both odd or both even, as 7 by 5 and 14 by 10 are.
  return wide % 2 ? MiddleOf(CellOf(at)) : Vector2(std::nearbyint(at.x), std::nearbyint(at.y));
}
// Both sizes have the same proportions, so one size of picture in pixels fits either.
Cell Game::PhotoSize() const { return camera_.ZoomedOut() ? Cell{14, 10} : Cell{7, 5}; }

void Game::TickPhoto(float seconds) {
  // The flash and the stamp's age run on in any mode; only the pull to the grid below stops.
  flash_ = std::max(0.0f, flash_ - seconds);
  stampTime_ += seconds;
  if (!IsPhotographing() || hold_ == Hold::kView) return;
  const Vector2 way = PhotoMiddle() - camera_.Position();
  // Goes a tenth of the way per tick and rests within 0.002. While the finger moves the view it
  // waits, or it would pull against the finger.
  if (way.Length() > 0.002f) camera_.JumpTo(camera_.Position() + way * 0.1f);
}

// --- Taking one

void Game::TakePhoto() {
  // A print that still shows blocks the next photo.
  if (mode_ != Mode::PhotoCapture || m_Print->IsShowing()) return;
  // Fixed once, so that the picture and the code describe the same cells.
  const Vector2 middle = PhotoMiddle();
  const Cell size = PhotoSize();
  camera_.JumpTo(middle);
  Ref<Texture> photo = MakeAsset<Texture>(BlockCode::kPhoto, BlockCode::kPhoto, Color32(255, 247, 236));
  const Ref<Texture> picture = PictureOf(middle, size);
  // The world fills the last 457 rows, and the rows before it keep the paper colour. Without a
  // picture the whole sheet stays paper, but the code is still drawn.
  if (picture) photo->SetPixels(0, BlockCode::kPhoto - kPicture, BlockCode::kPhoto, kPicture, picture->Pixels().data());
  // Goes after the picture, because the logo is blended with the pixels already there.
  StampLogo(*photo);
  BlockCode::Draw(*photo, AreaAround(middle, size).Write());
  photo->Apply();
  // A failed save is logged and no more: the print is shown all the same.
  try {
    MirelPhoto::CameraRoll::Save(photo);
  } catch (const std::exception& problem) {
    Log::Error(std::string("[Jiggum] The photo isn't in the gallery: ") + problem.what());
  }
  PlaySound(kShutter);
  flash_ = kFlash;
  m_PrintImage->SetTexture(photo);
  m_Print->Show(true, 0.25f);
}

Ref<Texture> Game::PictureOf(Vector2 middle, Cell size) {
  // Emptied before rendering, so that what this mesh holds doesn't get into the photo.
  EmptyMesh(*strip_), Show(*strip_->SharedMesh());
  const Ref<SceneObject> object = SceneObject::Create("PhotoCamera");
  object->SetPosition({middle.x, middle.y, ItsCamera().Owner().Position().z});
  const Ref<Camera> camera = object->Add<Camera>();
  camera->CopyFrom(ItsCamera());
  // The camera is rendered once by hand, so it needn't take part in the usual frame.
  camera->SetEnabled(false);
  // Half the height in units, so 5 rows give 2.5. It must follow CopyFrom, which would bring back
  // the size of the main camera.
  camera->orthographicSize = static_cast<float>(size.y) / 2;
  const Ref<RenderTexture> target = MakeAsset<RenderTexture>(BlockCode::kPhoto, kPicture, true, 4);
  camera->SetTarget(target);
  camera->Render();
  const Ref<Texture> picture = target->Read();
  DestroyNow(object);
  return picture;
}

void Game::StampLogo(Texture& photo) const {
  static constexpr int kLeft = 554, kBottom = 56;
  for (int y = 0; m_Logo && y < m_Logo->Height(); ++y)
    for (int x = 0; x < m_Logo->Width(); ++x) {
      const Color stamp = m_Logo->Pixel(x, y), under = photo.Pixel(kLeft + x, kBottom + y);
      // The logo's alpha is the weight of the blend. The stamp colour itself is made opaque first,
      // so see-through pixels don't thin out the photo.
      photo.SetPixel(kLeft + x, kBottom + y, Lerp(under, stamp.WithAlpha(1), stamp.a));
    }
}

AreaData Game::AreaAround(Vector2 middle, Cell size) const {
  // The small push keeps rounding from slipping into the cell before: 3.5 - 3.5 may come out just
  // below 0, which would be cell -1. PlaceStamp does the same, so both find the same corner.
  const Cell corner = CellOf(middle - Vector2(static_cast<float>(size.x), static_cast<float>(size.y)) / 2 + Vector2(0.01f, 0.01f));
  AreaData area(corner, size.x, size.y);
  for (int x = 0; x < size.x; ++x)
    for (int y = 0; y < size.y; ++y)
      if (const Jelly jelly = Here().jellies.JellyAt(corner + Cell{x, y})) area.Add(corner + Cell{x, y}, jelly);
  Here().objects.VisitObjects([&](const JellyObject& object) { area.Add(object); });
  return area;
}

void Game::ClosePrint() {
  PlaySound(kTool);
  m_Print->Show(false);
}

// --- Stamping one

void Game::OpenAlbum() {
  photos_.clear();
  std::error_code none;
  // With the error code, a gallery that can't be opened gives an empty album instead of an
  // exception.
  for (const auto& entry : std::filesystem::directory_iterator(Application::Where().gallery, none))
    if (entry.path().extension() == ".png") photos_.push_back(entry.path());
  // The folder comes in no certain order, so sorting must precede the cut to 18. It goes by path,
  // downwards, which puts the newest first as long as file names rise with time.
  std::sort(photos_.rbegin(), photos_.rend());
  if (photos_.size() > kMostPhotos) photos_.resize(kMostPhotos);
  m_Print->Show(false);
  m_Album->Show(photos_);
}

void Game::OnPhotoChosen(int index) {
  // The index refers to the list last built by OpenAlbum; at() throws if it lies outside.
  std::ifstream file(photos_.at(static_cast<size_t>(index)), std::ios::binary);
  std::ostringstream bytes;
  bytes << file.rdbuf();
  AreaData area;
  bool found = false;
  try {
    found = area.Read(BlockCode::Find(*Texture::FromBytes(bytes.str()), AreaData::kBytes));
  } catch (const std::runtime_error& problem) {
    Log::Warning(std::string("[Jiggum] A photo can't be read: ") + problem.what());
  }
  // Reached both when reading throws a runtime_error and when the bytes aren't an area. The album
  // stays open, so another photo can be chosen.
  if (!found) return PlaySound(kSurprise, 0.8f);  // it shows something else
  // The age starts at zero, and PaintPhotoFrame lets the stamp grow from it.
  stamp_ = std::make_unique<Stamp>(area), stampTime_ = 0;
  m_Album->Hide();
  SetMode(Mode::PhotoPlacement);
  ShowTools();
  PlaySound(kPipe);
}

void Game::PlaceStamp() {
  if (!stamp_) return;
  const Cell corner = CellOf(PhotoMiddle() - Vector2(static_cast<float>(stamp_->area.Width()), static_cast<float>(stamp_->area.Height())) / 2 + Vector2(0.01f, 0.01f));
  // Empty cells of the stamp leave the world as it is. stamp_ is kept, so the same photo can be
  // placed again elsewhere.
  for (int x = 0; x < stamp_->area.Width(); ++x)
    for (int y = 0; y < stamp_->area.Height(); ++y)
      if (const Jelly jelly = stamp_->JellyAt(x, y)) Here().jellies.DrawJelly(jelly, corner + Cell{x, y});
  for (int x = 0; x < stamp_->area.Width(); ++x)
    for (int y = 0; y < stamp_->area.Height(); ++y)
      if (std::unique_ptr<JellyObject> object = stamp_->area.ObjectAt(x, y)) {
        // The object is made for this call, so the realm can take it over without robbing the
        // stamp. Its place is changed from the stamp's grid to the world's.
        object->GridPosition = corner + Cell{x, y};
        Here().objects.AddObject(std::move(object));
      }
  flash_ = kFlash / 2;
  PlaySound(kMerge);
}

// --- What is seen

void Game::PaintPhotoFrame(Mesh& mesh) const {
  if (!IsPhotographing()) return;
  Pictures::FlatPainter painter(mesh);
  const Cell cells = stamp_ ? Cell{stamp_->area.Width(), stamp_->area.Height()} : PhotoSize();
  // Follows the camera itself, not PhotoMiddle, so the frame glides along while TickPhoto settles
  // the view.
  const Vector2 half = Vector2(static_cast<float>(cells.x), static_cast<float>(cells.y)) / 2, middle = camera_.Position();
  // The thickness is a share of the view's height and so looks alike at any zoom. For 7 by 5 cells
  // the arms are 2.5 * 0.35, which is 0.875 units long, in both directions.
  const float line = camera_.GetFrustum().height * 0.012f, arm = half.y * 0.35f;
  for (float x : {-1.0f, 1.0f})
    for (float y : {-1.0f, 1.0f}) {
      const Vector2 corner = middle + half * Vector2(x, y);
      painter.Line(corner, corner - Vector2(x * arm, 0), line, line, {1, 1, 1, 1}), painter.Line(corner, corner - Vector2(0, y * arm), line, line, {1, 1, 1, 1});
    }
  if (stamp_) PaintStamp(mesh, middle - half, SmoothStep(0, 1, stampTime_ / kStampAppears));
}

void Game::PaintStamp(Mesh& mesh, Vector2 corner, float shown) const {
  // Remembers where the stamp's vertices begin, so the frame painted into the same mesh before is
  // neither scaled nor faded.
  const size_t first = mesh.positions.size();
  JellyPainter jellies(mesh);
  for (int x = 0; x < stamp_->area.Width(); ++x)
    for (int y = 0; y < stamp_->area.Height(); ++y) {
      const Vector2 at = corner + CornerOf({x, y});
      if (const Jelly jelly = stamp_->JellyAt(x, y)) jellies.Paint(at, jelly);
      else if (const std::unique_ptr<JellyObject> object = stamp_->area.ObjectAt(x, y)) ObjectPainter(mesh).Paint(*object, at + Vector2(object->GetGridBounds().width / 2, 0));
    }
  const Vector2 middle = corner + Vector2(static_cast<float>(stamp_->area.Width()), static_cast<float>(stamp_->area.Height())) / 2;
  for (size_t i = first; i < mesh.positions.size(); ++i) {
    // Scales about the stamp's middle: at 0 all vertices lie in one point, at 1 they are in place.
    // Positions and colours share the index, so both lists must be equally long.
    mesh.positions[i] = Vector3(middle + (mesh.positions[i].XY() - middle) * shown);
    // Makes the stamp see-through against the world: an alpha of 255 becomes 168.
    mesh.colors[i].a = static_cast<uint8_t>(mesh.colors[i].a * 0.66f);
  }
}

}  // namespace Jiggum
