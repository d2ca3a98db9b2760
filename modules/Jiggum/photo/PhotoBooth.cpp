/*
 * Runs the photo mode, in which a piece of the world is photographed or a photographed piece is
 * stamped into the world. TakePhoto renders the frame, adds the logo and the coded cells and saves
 * the result. The other way leads from OpenAlbum through OnPhotoChosen, which puts a find into
 * found_, and TickSearch, which plays the search, to ShowStamp, which moves it to stamp_ for
 * PlaceStamp. While stamp_ is set, it decides the frame's size and which buttons show.
 */
#include "modules/Jiggum/photo/PhotoBooth.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "framework/mirelphoto/CameraRoll.h"
#include "modules/Jiggum/Game.h"
#include "modules/Jiggum/photo/BlockCode.h"

using namespace engine;

namespace Jiggum {

// Matches the frame's shape: 640 pixels for 14 cells across give 640 * 10 / 14 = 457 for 10 cells
// up, and 7 by 5 has the same proportion.
static constexpr int kPicture = 457;       // how many rows of a photo show the world
static constexpr size_t kMostPhotos = 18;  // of the gallery, the newest first
static constexpr float kFlash = 0.83f, kStampAppears = 0.6f, kSearch = 1.9f, kPuzzled = 0.9f;
static const std::string kSearchCounter = "ShowDotty";
static constexpr int kShownSearches = 3;

void PhotoBooth::Fields(FieldVisitor& f) {
  f("m_Game", m_Game), f("m_Album", m_Album), f("m_Buttons", m_Buttons), f("m_StampButton", m_StampButton);
  f("m_Print", m_Print), f("m_PrintImage", m_PrintImage), f("m_Logo", m_Logo), f("m_Searcher", m_Searcher);
  f.Operation("EnterPhotoMode", this, &PhotoBooth::EnterPhotoMode);
  f.Operation("TakePhoto", this, &PhotoBooth::TakePhoto);
  f.Operation("ClosePrint", this, &PhotoBooth::ClosePrint);
  f.Operation("OpenAlbum", this, &PhotoBooth::OpenAlbum);
  f.Operation("PlaceStamp", this, &PhotoBooth::PlaceStamp);
}

void PhotoBooth::OnStart() { m_Album->OnChosen = {this, &PhotoBooth::OnPhotoChosen}; }

void PhotoBooth::ShowButtons() {
  // The ordinary buttons and the stamp button take turns; with the mode closed, both are hidden.
  for (const Ref<Pictures::Popup>& button : m_Buttons) button->Show(open_ && !stamp_);
  m_StampButton->Show(open_ && stamp_);
}

void PhotoBooth::EnterPhotoMode() {
  open_ = true;
  wasZoomedOut_ = m_Game->View().ZoomedOut();
  m_Game->BeginPhotos();
  ShowButtons();
}

void PhotoBooth::LeavePhotoMode() {
  open_ = false;
  // The zoom is put back just when a stamp had changed it, so this must come before stamp_ is
  // reset.
  if (stamp_) m_Game->View().SetZoomedOut(wasZoomedOut_);
  stamp_.reset();
  EndSearch();
  m_Album->Hide();
  m_Print->Show(false);
  // Reads open_ and stamp_, so both have to be cleared by now.
  ShowButtons();
  m_Game->EndPhotos();
}

Cell PhotoBooth::Size() const {
  if (stamp_) return {stamp_->area.Width(), stamp_->area.Height()};
  return m_Game->View().ZoomedOut() ? Cell{14, 10} : Cell{7, 5};
}
Vector2 PhotoBooth::Middle() const {
  const Vector2 at = m_Game->View().Position();
  // An odd number of cells has a cell in its middle, an even number a grid line. The width decides
  // for both directions, as 7 by 5 is odd both ways and 14 by 10 even.
  return Size().x % 2 ? MiddleOf(CellOf(at)) : Vector2(std::nearbyint(at.x), std::nearbyint(at.y));
}
Cell PhotoBooth::Corner() const {
  static constexpr Vector2 kJustInside{0.01f, 0.01f};
  // The corner falls right on a grid line, where a rounding error could tip it into the cell
  // before: 2.9999 would give 2. The small push to the inside prevents that.
  return CellOf(Middle() - CornerOf(Size()) / 2 + kJustInside);
}

void PhotoBooth::Tick(float seconds, bool viewIsHeld) {
  // The timers run on even when the mode is closed or the view is held; just the pull towards the
  // grid waits.
  flash_ = std::max(0.0f, flash_ - seconds);
  stampTime_ += seconds;
  TickSearch(seconds);
  if (!open_ || viewIsHeld) return;
  GameCamera& view = m_Game->View();
  const Vector2 way = Middle() - view.Position();
  // Goes a tenth of the remaining way each tick, so the view eases onto the grid: 0.5 off, it
  // moves 0.05 first. Below 0.002 it rests.
  if (way.Length() > 0.002f) view.JumpTo(view.Position() + way * 0.1f);
}

// --- Taking one

void PhotoBooth::TakePhoto() {
  if (!open_ || stamp_ || m_Print->IsShowing()) return;
  // Ends the easing at once, so that the view on the screen agrees with the picture and the cells
  // that are coded.
  m_Game->View().JumpTo(Middle());
  Ref<Texture> photo = MakeAsset<Texture>(BlockCode::kPhoto, BlockCode::kPhoto, Color32(255, 247, 236));
  const Ref<Texture> picture = PictureOf(Middle(), Size());
  // The picture fills the rows from 183 up. The strip below ends at 12 + 28 * 6 = 180 and doesn't
  // touch it.
  if (picture)
    photo->SetPixels(0, BlockCode::kPhoto - kPicture, BlockCode::kPhoto, kPicture, picture->Pixels().data());
  DrawLogo(*photo);
  BlockCode::Draw(*photo, AreaInFrame().Write());
  photo->Apply();
  // A photo that can't be saved is logged, and the print is shown all the same.
  try {
    MirelPhoto::CameraRoll::Save(photo);
  } catch (const std::exception& problem) {
    Log::Error(std::string("[Jiggum] The photo isn't in the gallery: ") + problem.what());
  }
  m_Game->Play(kShutter);
  flash_ = kFlash;
  m_PrintImage->SetTexture(photo);
  m_Print->Show(true, 0.25f);
}

Ref<Texture> PhotoBooth::PictureOf(Vector2 middle, Cell size) const {
  m_Game->ClearOverlay();
  const Camera& eye = m_Game->ItsCamera();
  const Ref<SceneObject> object = SceneObject::Create("PhotoCamera");
  object->SetPosition({middle.x, middle.y, eye.Owner().Position().z});
  const Ref<Camera> camera = object->Add<Camera>();
  camera->CopyFrom(eye);
  // The camera is rendered by hand, once, and stays disabled so that it takes no part in the
  // ordinary frames.
  camera->SetEnabled(false);
  // This size is half the height: 2.5 for 5 cells. The width follows from the target's shape.
  camera->orthographicSize = static_cast<float>(size.y) / 2;
  const Ref<RenderTexture> target = MakeAsset<RenderTexture>(BlockCode::kPhoto, kPicture, true, 4);
  camera->SetTarget(target);
  camera->Render();
  // The pixels are copied out before the camera is destroyed.
  const Ref<Texture> picture = target->Read();
  DestroyNow(object);
  return picture;
}

void PhotoBooth::DrawLogo(Texture& photo) const {
  // The strip ends at 12 + 89 * 6 = 546 pixels from the left, so the logo at 554 stays clear of
  // its blocks.
  static constexpr int kLeft = 554, kBottom = 56;
  for (int y = 0; m_Logo && y < m_Logo->Height(); ++y)
    for (int x = 0; x < m_Logo->Width(); ++x) {
      const Color stamp = m_Logo->Pixel(x, y), under = photo.Pixel(kLeft + x, kBottom + y);
      // The logo's alpha serves as the weight alone; mixing in a fully opaque colour keeps the
      // photo opaque.
      photo.SetPixel(kLeft + x, kBottom + y, Lerp(under, stamp.WithAlpha(1), stamp.a));
    }
}

AreaData PhotoBooth::AreaInFrame() const {
  const Cell size = Size(), corner = Corner();
  const Realm& realm = m_Game->Here();
  AreaData area(corner, size.x, size.y);
  for (int x = 0; x < size.x; ++x)
    for (int y = 0; y < size.y; ++y)
      if (const Jelly jelly = realm.jellies.JellyAt(corner + Cell{x, y}))
        area.Add(corner + Cell{x, y}, jelly);
  // Objects are added after the jellies and take over a cell that both claim. Those beyond the
  // frame are dropped by the area itself.
  realm.objects.VisitObjects([&](const JellyObject& object) { area.Add(object); });
  return area;
}

void PhotoBooth::ClosePrint() {
  // A search in progress can't be closed here; TickSearch takes the print away when it is over.
  if (searchTime_ >= 0) return;
  m_Game->Play(kTool);
  m_Print->Show(false);
}

// --- Stamping one

void PhotoBooth::OpenAlbum() {
  photos_.clear();
  std::error_code none;
  for (const auto& entry : std::filesystem::directory_iterator(Application::Where().gallery, none))
    if (entry.path().extension() == ".png") photos_.push_back(entry.path());
  // The album answers with an index into this very list, so photos_ must keep its order until
  // OnPhotoChosen has used it.
  std::sort(photos_.rbegin(), photos_.rend());
  if (photos_.size() > kMostPhotos) photos_.resize(kMostPhotos);
  m_Print->Show(false);
  m_Album->Show(photos_);
}

void PhotoBooth::OnPhotoChosen(int index) {
  std::ifstream file(photos_.at(static_cast<size_t>(index)), std::ios::binary);
  std::ostringstream bytes;
  bytes << file.rdbuf();
  Ref<Texture> photo;
  AreaData area;
  // Forgets the last find, or a photo without a piece would bring up the one before.
  found_.reset();
  try {
    photo = Texture::FromBytes(bytes.str());
    if (area.Read(BlockCode::Find(*photo, AreaData::kBytes))) found_ = std::make_unique<Stamp>(area);
  } catch (const std::runtime_error& problem) {
    Log::Warning(std::string("[Jiggum] A photo can't be read: ") + problem.what());
    // The search hasn't begun yet, so the album simply stays open for another choice.
    return m_Game->Play(kSurprise, 0.8f);
  }
  // After three shown searches a find leads straight to the stamp. Just finds are counted, and a
  // photo without one still gets its search.
  if (found_ && m_Game->Visits().GetCounterValue(kSearchCounter) >= kShownSearches) return ShowStamp();
  if (found_) m_Game->Visits().IncrementCounter(kSearchCounter);
  m_Album->Hide();
  m_PrintImage->SetTexture(photo);
  m_Print->Show(true);
  m_Searcher->Owner().SetActive(true);
  searchTime_ = 0;
}

// Somebody looks all over the photo for a piece of a world. They know at once when they have seen it often.
void PhotoBooth::TickSearch(float seconds) {
  if (searchTime_ < 0) return;
  const float before = searchTime_;
  // A negative time means that no search runs; OnPhotoChosen starts one by setting it to 0.
  searchTime_ += seconds;
  const bool seeks = searchTime_ < kSearch;
  m_Searcher->SetAnchoredPosition(
      seeks ? Vector2(135 * std::sin(searchTime_ * 4.3f), 120 * std::cos(searchTime_ * 3.1f))
            : Vector2(14 * std::sin(searchTime_ * 30), 0));
  // Steps sound whenever the time passes a third: from 0.30 to 0.35 the rounded product goes from
  // 0 to 1.
  if (seeks && std::floor(before * 3) != std::floor(searchTime_ * 3)) m_Game->Play(kStep, 1.5f);
  if (seeks) return;
  // The time before this tick is still below kSearch just once, so the verdict is heard a single
  // time.
  if (before < kSearch) m_Game->Play(found_ ? kMagic : kSurprise, found_ ? 1 : 0.8f);
  // With nothing found, the searcher shakes for another 0.9 before the print closes; a find goes
  // on without delay.
  if (!found_ && searchTime_ < kSearch + kPuzzled) return;
  EndSearch();
  m_Print->Show(false);
  if (found_) ShowStamp();
}

void PhotoBooth::EndSearch() {
  searchTime_ = -1;
  m_Searcher->Owner().SetActive(false);
}

void PhotoBooth::ShowStamp() {
  // Needs a find in found_, which is empty afterwards. The stamp must be in place before
  // ShowButtons, which chooses by it.
  stamp_ = std::move(found_);
  stampTime_ = 0;
  m_Game->AddItems(stamp_->area);
  m_Game->View().SetZoomedOut(true);
  m_Album->Hide();
  ShowButtons();
  m_Game->Play(kPipe);
}

void PhotoBooth::OpenPhotoPlacement(const AreaData& area) {
  // Comes first because it notes the zoom, which ShowStamp then changes.
  EnterPhotoMode();
  found_ = std::make_unique<Stamp>(area);
  ShowStamp();
}

void PhotoBooth::PlaceStamp() {
  if (!stamp_) return;
  Realm& realm = m_Game->Here();
  // The same snapped corner serves both passes: first the jellies, then the objects. The stamp is
  // kept, so it can be placed again elsewhere.
  const Cell corner = Corner();
  for (int x = 0; x < stamp_->area.Width(); ++x)
    for (int y = 0; y < stamp_->area.Height(); ++y)
      if (const Jelly jelly = stamp_->JellyAt(x, y)) realm.jellies.DrawJelly(jelly, corner + Cell{x, y});
  for (int x = 0; x < stamp_->area.Width(); ++x)
    for (int y = 0; y < stamp_->area.Height(); ++y)
      if (std::unique_ptr<JellyObject> object = stamp_->area.ObjectAt(x, y)) {
        // Turns the place within the area into one in the world before the realm takes the object
        // over.
        object->GridPosition = corner + Cell{x, y};
        realm.objects.AddObject(std::move(object));
      }
  flash_ = kFlash / 2;
  m_Game->Play(kMerge);
}

// --- What is seen

void PhotoBooth::Paint(Mesh& mesh) const {
  if (!open_) return;
  Pictures::FlatPainter painter(mesh);
  // Uses the view's own position and not the snapped Middle, so the frame glides along with the
  // camera while it settles.
  const Vector2 half = CornerOf(Size()) / 2, middle = m_Game->View().Position();
  // The line's width follows the height of the view and so looks the same at either zoom.
  const float line = m_Game->View().GetFrustum().height * 0.012f, arm = half.y * 0.35f;
  for (float x : {-1.0f, 1.0f})
    for (float y : {-1.0f, 1.0f}) {
      const Vector2 corner = middle + half * Vector2(x, y);
      painter.Line(corner, corner - Vector2(x * arm, 0), line, line, {1, 1, 1, 1});
      painter.Line(corner, corner - Vector2(0, y * arm), line, line, {1, 1, 1, 1});
    }
  if (stamp_) PaintStamp(mesh, middle - half, SmoothStep(0, 1, stampTime_ / kStampAppears));
}

void PhotoBooth::PaintStamp(Mesh& mesh, Vector2 corner, float shown) const {
  // Remembers where the stamp's points begin; the frame's corners, already in the mesh, must not
  // be shrunk or faded with it.
  const size_t first = mesh.positions.size();
  JellyPainter jellies(mesh);
  for (int x = 0; x < stamp_->area.Width(); ++x)
    for (int y = 0; y < stamp_->area.Height(); ++y) {
      const Vector2 at = corner + CornerOf({x, y});
      if (const Jelly jelly = stamp_->JellyAt(x, y))
        jellies.Paint(at, jelly);
      else if (const std::unique_ptr<JellyObject> object = stamp_->area.ObjectAt(x, y))
        ObjectPainter(mesh).Paint(*object, at + Vector2(object->GetGridBounds().width / 2, 0));
    }
  const Vector2 middle =
      corner +
      Vector2(static_cast<float>(stamp_->area.Width()), static_cast<float>(stamp_->area.Height())) / 2;
  for (size_t i = first; i < mesh.positions.size(); ++i) {
    // Draws each point towards the middle: at 0 the stamp is a single point, at 1 it has its full
    // size.
    mesh.positions[i] = Vector3(middle + (mesh.positions[i].XY() - middle) * shown);
    // Two thirds of the opacity tell the stamp from what is really there: 255 becomes 168.
    mesh.colors[i].a = static_cast<uint8_t>(mesh.colors[i].a * 0.66f);
  }
}

}  // namespace Jiggum
