/*
 * Runs the play scene from the opening of a world to the way out of it. Setup makes the drawing
 * helpers and the inventory and opens a world, LateSetup connects them with the toolbar, and from
 * then on Tick advances and saves while LateTick and _LateTick bring the picture together. Two
 * flags steer the rest: leaving_ goes up once and stays up, and blockSave_ is up from the start of
 * a change of realm until the other one is in place. Leaving and changing realms are routines that
 * do their real work only after the white fade has covered the view.
 */
#include "modules/Jiggum/game/Jellies.h"

#include "engine/core/Time.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "modules/Jiggum/Toy.h"
#include "modules/Jiggum/inventory/Inventory.h"
#include "modules/Jiggum/saves/FilePaths.h"
#include "modules/Jiggum/sounds/MusicManager.h"
#include "modules/Jiggum/title/WorldSelect.h"
#include "toolkit/screen/FadeQuad.h"

using namespace engine;

namespace Jiggum {

// How far a carved room reaches to each side of its door, in cells, and the side of a world's
// picture, in pixels.
static constexpr int kRoomSize = 3, kScreenshot = 256;

void SettingsHub::Fields(FieldVisitor& f) {
  f("SaveIntervalSeconds", SaveIntervalSeconds), f("PushCameraLength", PushCameraLength);
  f("MaxMovableJellyCount", MaxMovableJellyCount);
}

Jellies::~Jellies() = default;

void Jellies::Fields(FieldVisitor& f) {
  f("cullingManager", cullingManager), f("jelliesRenderer", jelliesRenderer), f("guiManager", guiManager);
  f("settings", settings);
  f("meshes", meshes), f("tutorialManager", tutorialManager), f("m_EyeTemplate", m_EyeTemplate);
  f("m_CharacterTemplates", m_CharacterTemplates), f("m_ThingMaterial", m_ThingMaterial);
}

// Their order is that of their setup and of each frame.
void Jellies::Init() {
  InitSubComponent(touchInputSystem_);
  InitSubComponent(cullingManager);
  InitSubComponent(inputManager_);
  InitSubComponent(guiManager);
  InitSubComponent(tutorialManager);
  InitSubComponent(repeatTimeMotor_);
  InitSubComponent(hardwareButtons_);
}

// --- The world is opened

void Jellies::Setup() {
  RenderLayerManager::Init();
  // drawing_ and eyes_ are empty until here, and Drawing() and Eyes() reach into them unchecked,
  // so neither may be asked for before Setup.
  drawing_.emplace(JellyDrawing{
      jelliesRenderer, meshes, {this, &Jellies::FireParticles}, {this, &Jellies::LastDrawDirection}});
  eyes_.emplace(m_EyeTemplate);
  inventory_ = std::make_unique<InventoryManager>(FilePaths::InventoryPath());
  // This runs before LateSetup hooks up OnNewItem, so these items come to the toolbar together
  // through Fill.
  for (const JObjectBlueprint& blueprint : JObjectHub::Get().GetAllBlueprints())
    if (blueprint.IsPrepopulated) inventory_->AddItem(Item(blueprint.Type));
  OpenWorld();
}

void Jellies::OpenWorld() {
  int64_t id = GameState::currentWorldId;
  // The first world in the list is taken as the latest. An empty list gives 0, and an id of 0 or
  // less is replaced by a new one below.
  if (GameState::ShouldLoadLatestWorld()) {
    const std::vector<WorldMetadata> worlds = SavedWorlds::ListWorlds();
    id = worlds.empty() ? 0 : worlds.front().Id;
  }
  if (id <= 0) id = SavedWorlds::NewId();
  GameState::currentWorldId = id;
  world_ = std::make_unique<World>(FilePaths::WorldBasePath(id), id);
  if (world_->IsNew()) world_->Save();
  const bool inside = Here().Id == Realm::InsideRealmId;
  GameCamera::Instance()->Begin(world_->CameraPosition,
                                world_->ZoomedOut ? ZoomLevelType::Medium : ZoomLevelType::Close, inside);
  // Both realms get the callback now, because a change of realm only swaps which one is current
  // and doesn't hook it up again.
  for (Realm* realm : {&world_->CurrentRealm(), &world_->NotCurrentRealm()})
    realm->objects.OnDoor = {this, &Jellies::OnDoor};
  world_->OnJellyRemoved = {this, &Jellies::OnJellyRemoved};
  world_->characters.FindRoom(Here());
  world_->characters.UpdateLoadedCharactersForRealm(Here());
  MusicManager::Instance()->LoadForRealm(inside);
}

void Jellies::LateSetup() {
  Toolbar().ItsInventory().Fill(*inventory_);
  // Set only after Fill, so that the callbacks report just what comes in later.
  inventory_->OnNewItem = {this, &Jellies::OnNewItem};
  inventory_->OnNewPatterns = {this, &Jellies::OnNewPatterns};
  ShowCharacters();
  Toolkit::FadeQuad::Instance()->FadeInLoading(true);
  // The photo stays in GameState until the delay is over, since it is popped inside the call and
  // not at this check.
  if (GameState::HasPhotoToPlace())
    CallAfter(0.1f, [this] { guiManager.OpenPhotoPlacementWithPhoto(GameState::PopPhotoToPlace()); });
}

void Jellies::OnNewPatterns() {
  Toolbar().ItsInventory().UpdatePatternedItems(inventory_->PatternJellies.AllValuesAsList());
}

// --- Those who live here

void Jellies::ShowCharacters() {
  // The old views are destroyed and made anew, so this can be repeated after each change of realm.
  // The index is the character's id as well as its place in m_CharacterTemplates. One without a
  // controller keeps an empty slot, for which ViewOf gives nullptr.
  for (size_t i = 0; i < characters_.size(); ++i) {
    if (characters_[i]) engine::Destroy(&characters_[i]->Owner());
    characters_[i] = nullptr;
    JCharacterController* character = world_->characters.GetCharacterController(static_cast<int32_t>(i));
    if (!character) continue;
    characters_[i] = InstantiateMaster<JCharacterView>(m_CharacterTemplates.at(i));
    characters_[i]->SetController(*character);
  }
}

JCharacterView* Jellies::ViewOf(int character) {
  // NONE is the upper bound here, so it is turned away like a negative number before it can become
  // an index.
  if (!Instance() || character < 0 || character >= NONE) return nullptr;
  const Ref<JCharacterView>& view = Instance()->characters_[static_cast<size_t>(character)];
  return view ? &*view : nullptr;
}

// --- Each frame

void Jellies::Tick() {
  // With an interval of 5 and a save at 12.0, the next one comes in the first tick after 17.0.
  if (Time::Now() - lastSavedTime_ > settings.SaveIntervalSeconds) SaveData();
  world_->Update(Time::DeltaTime(), GameCamera::Instance()->GetFrustum());
}

void Jellies::LateTick() {
  // Opens the collection for this frame before the carrier paints into it; _LateTick draws it.
  objects_.Begin();
  world_->LateUpdate();
  eyes_->UpdateEyes();
  groups_.LateUpdate();
  carrier_.Update();
  carrier_.Paint(objects_);
}

// What all others have drawn comes together at last.
void Jellies::_LateTick() {
  RootBehaviour::_LateTick();
  cullingManager.Draw(GameCamera::Instance()->GetFrustum());
  objects_.Draw(m_ThingMaterial);
}

void Jellies::FireParticles(const char* effect, Vector2 cellCorner) {
  // Effects are placed by their middle: the corner (4, 7) fires at (4.5, 7.5).
  JelliesParticleHub::Fire(effect, cellCorner + Vector2(0.5f, 0.5f));
}

void Jellies::DrawInGui(CompoundType type, Vector2 middle, float size, float z) {
  // The mesh is placed by its corner: a middle of (100, 50) and a size of 40 give (80, 30).
  const Vector2 corner = middle - Vector2(0.5f, 0.5f) * size;
  Instance()->jelliesRenderer.RenderJellyMesh(JellyHub::Get().RenderTypeOf(type),
                                              JellyMeshLibrary::GetMesh(0, type),
                                              {Vector3(corner, z), {size, size}, GUICamera::kLayer});
}

// --- Saved

void Jellies::SaveData() {
  // Set even when the world is held back below, so a blocked save also waits a full interval
  // before the next try.
  lastSavedTime_ = Time::Now();
  // Halfway between two realms the world is left alone, but the inventory is still written.
  if (!blockSave_) {
    world_->CameraPosition = GameCamera::Instance()->Position();
    // Levels other than Medium are all stored as not zoomed out, and OpenWorld brings them back as
    // Close.
    world_->ZoomedOut = GameCamera::Instance()->GetCurrentZoomLevelType() == ZoomLevelType::Medium;
    // The list is built anew at each save, otherwise things put down since the last one would
    // still count as held.
    world_->orders.held.clear();
    groups_.AddHeldTo(world_->orders.held);
    carrier_.AddHeldTo(world_->orders.held);
    world_->Save();
  }
  inventory_->Save();
}

void Jellies::SaveAll() {
  // What is held goes back into the world first, so that both the save and the picture show it
  // there.
  groups_.DropAllNow();
  carrier_.DropAllNow();
  SaveData();
  SaveScreenshot();
}

void Jellies::SaveScreenshot() {
  const std::string file = FilePaths::WorldScreenshotPath(world_->Id());
  const Rect view = GameCamera::Instance()->GetFrustum();
  const Ref<Texture> picture =
      TakePicture(view.Center(), view.height * view.height / view.width, kScreenshot, kScreenshot);
  if (picture) Files::TryToWrite(file, picture->EncodePng());
}

void Jellies::OnPause(bool paused) {
  touchInputSystem_.OnApplicationPause(paused);
  // Before setup there is no world to save, and on the way out Leave does the saving itself.
  if (paused && IsSetUp() && !leaving_) SaveAll();
}

void Jellies::Unsetup() {
  // Nothing is dropped here, unlike in SaveAll: what is held is recorded as held.
  if (world_ && !leaving_) SaveData();
}

// --- Pictures

Ref<Texture> Jellies::Render(const Rect& view, int width, int height, const Color& background) {
  const Camera& eye = GameCamera::Instance()->ItsCamera();
  const Ref<SceneObject> object = SceneObject::Create("PhotoCamera");
  const Ref<Camera> camera = object->Add<Camera>();
  camera->CopyFrom(eye);  // also its place
  object->SetPosition({view.Center().x, view.Center().y, eye.Owner().Position().z});
  // Switched off, so that it draws only through the call to Render below and not in the ordinary
  // frames.
  camera->SetEnabled(false);
  // Half the height is all the camera is told, so callers must give width and height in pixels the
  // same proportions as view.
  camera->orthographicSize = view.height / 2;
  camera->backgroundColor = background;
  const Ref<RenderTexture> target = MakeAsset<RenderTexture>(width, height, true, 4);
  camera->SetTarget(target);
  camera->Render();
  const Ref<Texture> picture = target->Read();
  DestroyNow(object);
  return picture;
}

Ref<Texture> Jellies::TakePicture(Vector2 middle, float height, int width, int pixelsHigh) {
  // The width follows from the shape of the picture: a height of 6 at 400 by 300 pixels is 8 wide.
  const float wide = height * static_cast<float>(width) / static_cast<float>(pixelsHigh);
  const Rect view{middle.x - wide / 2, middle.y - height / 2, wide, height};
  // Collected again for this view, because _LateTick draws only for what the game camera sees.
  objects_.Begin();
  cullingManager.Draw(view);
  objects_.Draw(m_ThingMaterial);
  return Render(view, width, pixelsHigh, GameCamera::Instance()->ItsCamera().backgroundColor);
}

// Where nothing else is.
Ref<Texture> Jellies::TakePictureOf(Stamp& stamp, int pixelsACell) {
  static constexpr Vector2 kOffscreen{1200, 300};
  static constexpr Color kVeil{1, 1, 1, 0.33f};
  objects_.Begin();
  stamp.Draw(kOffscreen, *drawing_, objects_);
  objects_.Draw(m_ThingMaterial);
  // One cell is one unit, so 4 by 3 cells at 32 pixels each become a picture of 128 by 96.
  const Vector2 size = CornerOf({stamp.Width(), stamp.Height()});
  return Render({kOffscreen.x, kOffscreen.y, size.x, size.y}, stamp.Width() * pixelsACell,
                stamp.Height() * pixelsACell, kVeil);
}

// --- To all worlds

void Jellies::LeaveGame() {
  // Only the first call gets past this, so the routine can't be started twice.
  if (std::exchange(leaving_, true)) return;
  touchInputSystem_.Deactivate();
  StartRoutine(Leave());
}

Routine Jellies::Leave() {
  SaveAll();
  MusicManager::Instance()->StartFadeOut(Toolkit::FadeQuad::Instance()->fadeOutDuration);
  co_await Seconds(Toolkit::FadeQuad::Instance()->FadeOutWhite(false));
  WorldSelect::FromWorld = true;
  co_await GoToScene("WorldSelect.scene");
}

// --- To the other side

void Jellies::SwitchRealm(const Passage& passage) {
  // blockSave_ also tells that a change is under way, so a second door is ignored until it is
  // done.
  if (leaving_ || blockSave_) return;
  StartRoutine(ChangeSides(passage));
}

// A room behind a door that nobody has gone through yet.
static void CarveRoom(Realm& inside, Cell door) {
  // Seven cells wide and five high, with the door in the middle of the lowest row: a door at (10,
  // 20) clears x from 7 to 13 and y from 20 to 24. Only base jellies go, so what a player has
  // built there stays on later visits.
  for (int y = 0; y <= kRoomSize + 1; ++y)
    for (int x = -kRoomSize; x <= kRoomSize; ++x)
      if (inside.jellies.JellyAtPosition(door + Cell{x, y}).CompoundType ==
          SectionManager::InsideBaseJellyCompoundType)
        inside.jellies.RemoveJellyAtPosition(door + Cell{x, y}, JellyAnimationFlag::REMOVE_AS_PICKED_UP,
                                             false);
}

void Jellies::MoveCharacters(const Passage& passage, Realm& to) {
  if (!passage.door) return;
  // The door at (10, 20) has its foot at (10.5, 20) and a frame from there up to y 22. Those who
  // touch the frame arrive at that same foot in the other realm.
  const Vector2 foot = CornerOf(*passage.door) + Vector2(0.5f, 0);
  const Rect frame{foot.x - 0.5f, foot.y, 1, 2};
  world_->characters.VisitLoaded([&](JCharacterController& character) {
    if (!character.IsHidden() && character.Bounds().Overlaps(frame)) character.MoveToRealm(to.Id, foot);
  });
}

Routine Jellies::ChangeSides(Passage passage) {
  GameCamera& camera = *GameCamera::Instance();
  // Bound before the switch and used on both sides of it. Asked for again afterwards, world_ would
  // give them the other way round. The passage itself is a copy, since the routine outlives its
  // caller's.
  Realm &from = world_->CurrentRealm(), &to = world_->NotCurrentRealm();
  const float zoom = camera.TargetZoomLevel, zoomSpeed = camera.ZoomSpeed;
  const JCharacterController* followed = camera.GetFollowedObject();
  if (passage.character == NONE && followed) passage.character = followed->Id();
  touchInputSystem_.Deactivate();
  groups_.DropAllNow();
  carrier_.DropAllNow();
  SaveData();  // nothing is saved again until the other side is there
  // Must come after SaveData, which leaves out the world once this is set.
  blockSave_ = true;
  if (passage.door) {
    if (to.Id == Realm::InsideRealmId) CarveRoom(to, *passage.door);
    JelliesAudioHubGame::Play(&JelliesAudioHubGame::DoorOpens);
    JelliesAudioHubGame::Play(&JelliesAudioHubGame::EnterDoor);
    passage.position = CornerOf(*passage.door) + Vector2(0.5f, 1);
    camera.SetFollowPosition(*passage.position, {});
  }
  // The view closes in while the white comes; the old target and speed are put back under cover.
  camera.ZoomSpeed = 2;
  camera.TargetZoomLevel = zoom / 2;
  from.magic.StopAllMagic();
  MusicManager::Instance()->StartFadeOut(Toolkit::FadeQuad::Instance()->fadeOutDuration);
  co_await Seconds(Toolkit::FadeQuad::Instance()->FadeOutWhite(false));

  JelliesParticleHub::Instance()->StopAllParticleEffects();
  tutorialManager.AbortTutorial();
  camera.StopFollowing();
  camera.StopPan();
  from.sections.StopRender(*drawing_);
  eyes_->RemoveAllEyes();
  // Must come before the selected character's realm is tested below: one who went along is
  // selected again at the end, one who stayed behind is left to OnRealmChanged.
  MoveCharacters(passage, to);
  JCharacterController* before = guiManager.GetSelectedCharacter();
  const int selected = before ? before->Id() : NONE;
  if (before && before->Data().CurrentRealm != to.Id)
    guiManager.OnRealmChanged(to.Id);
  else
    guiManager.OnCharacterSelected(nullptr);
  world_->SwitchRealm();
  world_->characters.UpdateLoadedCharactersForRealm(to);
  ShowCharacters();
  guiManager.Home().ChangeHomeButtonForRealm(to.Id == Realm::InsideRealmId);
  camera.ChangeSkyQuadToRealm(to.Id == Realm::InsideRealmId);
  camera.TargetZoomLevel = zoom;
  camera.ZoomSpeed = zoomSpeed;
  if (passage.position) camera.JumpTo(*passage.position);
  // Cleared once realm, characters and camera are in place, so the save that follows records the
  // new side.
  blockSave_ = false;
  SaveData();
  MusicManager::Instance()->LoadForRealm(to.Id == Realm::InsideRealmId);
  co_await NextFrame();
  co_await NextFrame();

  touchInputSystem_.Reactivate();
  // Looked up by id again, because the loaded characters have changed. If this one isn't among
  // them, nobody is followed.
  JCharacterController* character =
      passage.character == NONE ? nullptr : world_->characters.GetCharacterController(passage.character);
  // Whoever was selected before, or is led here without a door, gets selected again. One who came
  // through a door unselected is only followed.
  if (character && (selected == passage.character || !passage.door))
    guiManager.OnCharacterSelected(character);
  else if (character)
    camera.SetFollowedObject(character, {0, 1});
  Toolkit::FadeQuad::Instance()->FadeInWhite(true);
}

}  // namespace Jiggum
