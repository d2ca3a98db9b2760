/*
 * Draws a debug overlay with the immediate GUI: a window of pages, a console, and clients that
 * draw for themselves. Holding the top left corner reveals a smiley, which opens the window; the
 * window can be minimized or closed. OnGui runs for each GUI event, computes the rectangles and
 * then draws the current state, while HitTest uses those same rectangles to tell which touches
 * belong to the overlay. Pages and clients hang on context objects and are dropped once these are
 * gone. The index selected in m_PagesPopup is also the index into m_Pages, so both lists must
 * change together.
 */
#include "framework/mireldebug/DevUI.h"

#include <algorithm>

#include "engine/content/Resources.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scenes.h"
#include "framework/mireldebug/BugReporter.h"
#include "framework/mireldebug/DevUIRaycaster.h"
#include "framework/mireldebug/FrameRateStatsWindow.h"
#include "framework/mireldebug/MemoryStatsWindow.h"
#include "framework/mireldebug/SystemInfo.h"
#include "framework/mirellayout/ScreenUtility.h"
#include "framework/mireltouch/TouchDispatcher.h"

using namespace engine;
using MirelTouch::TouchDispatcher;

namespace MirelDebug {

static constexpr int kOnTop = 1000;            // among those who draw with the immediate GUI
static constexpr int kTouchPriority = 10000;   // before everybody in the scene
static constexpr float kButtonSeconds = 3;     // that the smiley waits
static constexpr float kAgainSeconds = 0.75f;  // that the corner is held once the smiley was seen

// --- From the first scene to the end

void DevUI::OnCreate() {
  instance_ = this;
  StartGui();
  m_Console.BeginCapture();
  m_skin = Resources::Load<GuiSkin>("DevUISkin");
  if (!m_skin) m_skin = GuiSkin::Default();
  // Has to come before the first Add: it replaces m_PagesPopup with an empty one, and the page
  // names would be lost.
  MakeStyles();
  Add({this, {}, "Settings", {&m_Settings, &DevUISettings::Draw}, {&m_Settings, &DevUISettings::PostDraw}},
      true);
  Add({this, {}, "External", {this, &DevUI::DrawExternal}}, true);
  Add({this, {}, "Console", {&m_ConsoleView, &ConsoleView::DrawPage}}, true);
  // The three pages above have the indexes 0 to 2, so this becomes 3. Pages below it get no Remove
  // button and are passed over by RemoveInvalidPages.
  m_FirstRemovablePageIndex = static_cast<int>(m_Pages.size());
  // The two lowest orders an int can hold, so no other group can get an order between them.
  constexpr int kFirst = std::numeric_limits<int>::min();
  m_Console.Groups.Load();
  m_Console.Groups.Add("Ungrouped", nullptr, kFirst);
  m_Console.Groups.Add("DevUI", this, kFirst + 1);
}

void DevUI::MakeStyles() {
  m_ButtonStyle = m_skin->button;
  // A skin may leave the height open, but the popup and its list need a fixed one.
  if (m_ButtonStyle.fixedHeight == 0) m_ButtonStyle.fixedHeight = 32;
  m_PopupListStyle = m_skin->button;
  m_PopupListStyle.margin = {};
  m_PopupListStyle.fixedHeight = m_ButtonStyle.fixedHeight;
  m_NameStyle = m_ButtonStyle;
  // Without a background the name can be laid over the toggle in DrawExternal and leave its colour
  // visible.
  m_NameStyle.normal.background = nullptr;
  PopupStyles styles{&m_ButtonStyle, &m_skin->box, &m_PopupListStyle};
  m_PagesPopup = Popup({0, 0, 300, m_ButtonStyle.fixedHeight}, {}, styles);
  m_Settings.MakePopups(styles);
  m_ConsoleView.MakeStyles(*m_skin);
}

void DevUI::OnEnable() {
  if (Ref<TouchDispatcher> dispatcher = TouchDispatcher::Instance())
    dispatcher->Add(this, kTouchPriority, true);
}
void DevUI::OnDisable() {
  if (Ref<TouchDispatcher> dispatcher = TouchDispatcher::Instance()) dispatcher->Remove(this);
}

void DevUI::OnStart() {
  Owner().Add<MemoryStatsWindow>();
  Owner().Add<FrameRateStatsWindow>();
  Owner().Add<LowDiskSpaceWindow>();
  Owner().Add<DevUIRaycaster>();
  m_IsFullScreen = MirelLayout::ScreenUtility::IsPhone();
  if (Ref<BugReporter> reporter = BugReporter::Instance())
    reporter->OnCreateBugReport.Add(this, &DevUI::OnCreateBugReport);
}

void DevUI::OnDestroy() {
  // If a newer DevUI has taken over instance_, the older one leaves both the pointer and the
  // capture to it.
  if (instance_ == this) {
    instance_ = nullptr;
    m_Console.EndCapture();
  }
  if (BugReporter::Exists())
    BugReporter::Instance()->OnCreateBugReport.Remove(this, &DevUI::OnCreateBugReport);
}

void DevUI::OnFrame() { m_DebugCamera.Follow(Owner(), m_Settings.WindowDockLocation()); }

// --- Pages and clients

static bool IsWanted([[maybe_unused]] bool availableInRelease) {
#ifdef MIREL_DEBUG
  // A debug build takes every page and client. Other builds take only those that ask for it, and
  // the adding call returns null for the rest.
  return true;
#else
  return availableInRelease;
#endif
}

// Returns null when there is no DevUI, when the build doesn't want the page, or when the name is
// taken. Callers must expect that.
std::shared_ptr<DevUIPage> DevUI::AddPage(const std::string& pageName, Object* context, DrawPage onDrawPage,
                                          DrawPage onPostDrawPage, bool silent, bool availableInRelease) {
  Ref<DevUI> devUI = Instance();
  if (!devUI || !IsWanted(availableInRelease)) return nullptr;
  // Comes before the comparison of names, so that a page whose object is gone doesn't block a new
  // one of the same name.
  devUI->RemoveInvalidPages();
  const std::vector<std::string>& names = devUI->m_PagesPopup.ListContent();
  if (std::find(names.begin(), names.end(), pageName) != names.end()) return nullptr;
  return devUI->Add({context, {}, pageName, std::move(onDrawPage), std::move(onPostDrawPage)}, silent);
}

// The context object stays empty and the group is set instead; Add and DrawHeader tell the two
// kinds of page apart by this.
std::shared_ptr<DevUIPage> DevUI::AddGroupPage(const std::string& pageName, DevUIPage::Group contexts,
                                               DrawPage onDrawPage, DrawPage onPostDrawPage, bool silent,
                                               bool availableInRelease) {
  Ref<DevUI> devUI = Instance();
  if (!devUI || !IsWanted(availableInRelease)) return nullptr;
  return devUI->Add({{}, std::move(contexts), pageName, std::move(onDrawPage), std::move(onPostDrawPage)},
                    silent);
}

// Adds at the end, so the indexes of the pages before it, and with them the selection, stay right.
std::shared_ptr<DevUIPage> DevUI::Add(DevUIPage page, bool silent) {
  auto added = std::make_shared<DevUIPage>(std::move(page));
  m_Pages.push_back(added);
  UpdatePageNames();
  if (silent) return added;
  if (added->ContextObject)
    Log::Info(Format("DevUI: Added Page: {0}", added->Name), added->ContextObject.Get());
  else if (added->ContextGroup)
    Log::Info(Format("DevUI: Added Group Page: {0} ({1} items)", added->Name, added->ContextGroup->size()),
              added->ContextGroup->empty() ? nullptr : added->ContextGroup->front().Get());
  return added;
}

// A selection at or behind the removed page moves to the last page that is left. With 6 pages,
// index 3 selected and removed, it becomes 4, the end of the remaining 5. A selection before the
// removed page stays.
void DevUI::RemovePage(int index) {
  const int count = static_cast<int>(m_Pages.size());
  if (m_PagesPopup.SelectedIndex() >= index) m_PagesPopup.SetSelectedIndex(std::max(count - 2, 0));
  auto page = m_Pages.begin() + index;
  // Logged before the erase, which ends the iterator and may free the page.
  Log::Warning(Format("DevUI: Removed Page: {0}", (*page)->Name), (*page)->ContextObject.Get());
  m_Pages.erase(page);
  UpdatePageNames();
}

void DevUI::RemoveInvalidPages() {
  // Runs backwards, so an erased page shifts only those that were already checked.
  for (int i = static_cast<int>(m_Pages.size()) - 1; i >= m_FirstRemovablePageIndex; --i)
    if (m_Pages[static_cast<size_t>(i)]->IsInvalid()) RemovePage(i);
}

void DevUI::UpdatePageNames() {
  std::vector<std::string> names;
  for (const auto& page : m_Pages) names.push_back(page->Name);
  m_PagesPopup.SetListContent(std::move(names));
}

// Null means that the selected page has lost its context, not that nothing is selected. DrawWindow
// takes it as the sign to remove the page.
std::shared_ptr<DevUIPage> DevUI::CurrentPage() const {
  const auto& page = m_Pages[static_cast<size_t>(m_PagesPopup.SelectedIndex())];
  return page->IsInvalid() ? nullptr : page;
}

// An unknown name leaves the selection as it is, but the window opens all the same.
void DevUI::ShowPage(const std::string& name) {
  const std::vector<std::string>& names = m_PagesPopup.ListContent();
  auto found = std::find(names.begin(), names.end(), name);
  if (found != names.end()) m_PagesPopup.SetSelectedIndex(static_cast<int>(found - names.begin()));
  Show();
}

// The client lasts as long as its context object and its draw function; DrawClients drops it when
// either is gone. The caller may keep the returned pointer to switch it on and off.
std::shared_ptr<DebugOnGUIClient> DevUI::AddDebugOnGUI(const std::string& name, Object* context,
                                                       Action onDebugGUI,
                                                       Delegate<bool(Vector2)> guiHitTestFunc, bool silent,
                                                       bool availableInRelease) {
  Ref<DevUI> devUI = Instance();
  if (!devUI || !IsWanted(availableInRelease)) return nullptr;
  auto client = std::make_shared<DebugOnGUIClient>();
  client->Name = name;
  client->ContextObject = context;
  client->OnDebugGUI = std::move(onDebugGUI);
  client->HitTestGuiPositionImpl = std::move(guiHitTestFunc);
  devUI->m_Clients.push_back(client);
  if (!silent) Log::Info(Format("DevUI: Added Client: {0}", name), context);
  return client;
}

// --- The console

void DevUI::AddConsoleMessageGroup(const std::string& name, Object* context, int order) {
  m_Console.Groups.Add(name, context, order);
}
// For callers without an object of their own: makes one, such as "AutoGroupContext-Net" for the
// group "Net", and returns it as the group's context.
Ref<SceneObject> DevUI::AddConsoleMessageGroup(const std::string& name, int order) {
  Ref<SceneObject> context = SceneObject::Create("AutoGroupContext-" + name, &Owner());
  AddConsoleMessageGroup(name, context.Get(), order);
  return context;
}

std::vector<ConsoleMessage> DevUI::ConsoleMessagesCopy() const {
  return {m_Console.Messages().begin(), m_Console.Messages().end()};
}
// The JSON goes in as the argument {0}, so braces inside it aren't read as part of the format.
void DevUI::LogJson(LogKind kind, const Object* context, const std::string& format, const std::string& json) {
  Log::Write(kind, Format(format, json), context);
}
void DevUI::OnCreateBugReport(BugReport& report) {
  report.Add("appInfo", Json::DevUI::Create(ConsoleMessagesCopy()));
}

// --- The small picture

void DevUI::LookAt(Ref<SceneObject> target) {
  if (Ref<DevUI> devUI = Current()) devUI->m_DebugCamera.Target = std::move(target);
}

// A context id may belong to an object or to one of its components; both count as the object.
static bool IsAbout(int32_t context, const SceneObject& object) {
  const std::vector<Component*>& components = object.Components();
  return object.InstanceId() == context ||
         std::any_of(components.begin(), components.end(),
                     [&](const Component* component) { return component->InstanceId() == context; });
}
bool DevUI::IsLookingAt(int32_t context) const {
  return context != 0 && m_DebugCamera.Target && IsAbout(context, *m_DebugCamera.Target);
}

// Goes depth first and tests an object before its children, so the outermost match on a branch
// wins.
static SceneObject* FindBelow(const std::vector<SceneObject*>& objects, int32_t context) {
  for (SceneObject* object : objects) {
    if (IsAbout(context, *object)) return object;
    if (SceneObject* found = FindBelow(object->Children(), context)) return found;
  }
  return nullptr;
}
Ref<SceneObject> DevUI::FindOwner(int32_t context) {
  std::vector<Scene*> scenes = Scenes::Loaded();
  // Objects in the persistent scene aren't in the loaded scenes, so it is added and searched last.
  scenes.push_back(Scenes::Persistent());
  for (const Scene* scene : scenes)
    if (SceneObject* found = FindBelow(scene->roots, context)) return found;
  return nullptr;
}

// --- States

void DevUI::SetState(DevUIState state) {
  // Setting the same state again must not restart its clock or the hold of the corner.
  if (state == m_State) return;
  m_State = state;
  m_StateStartTime = Time::Now();
  m_ButtonDownTime = 0;
  m_IsButtonHeld = false;
  // Once the smiley was shown, the shorter hold is enough; nothing in these methods sets the
  // longer one again.
  if (state == DevUIState::Button) m_RequiredButtonDownTime = kAgainSeconds;
}

// Screen positions count from the bottom, the GUI from the top and in scaled units. With a height
// of 1000 and a scale of 2, y = 900 becomes (1000 - 900) / 2 = 50.
bool DevUI::HitTest(Vector2 screenPosition) const {
  Vector2 point =
      Vector2(screenPosition.x, static_cast<float>(Screen::Height()) - screenPosition.y) / Scale();
  // Clients are asked first and in every state, as they draw even while the window is hidden.
  for (const auto& client : m_Clients)
    if (client->IsEnabled() && client->HitTestGuiPositionImpl(point)) return true;
  switch (m_State) {
    case DevUIState::Hidden:
      // The corner doesn't claim the touch, so the scene still gets it while DrawHiddenButton
      // watches.
      return false;
    case DevUIState::Button:
      return m_ButtonRect.Contains(point);
    case DevUIState::Visible:
      return m_WindowRect.Contains(point) || m_PagesPopup.Hit(point) || m_Settings.HitPopup(point);
    case DevUIState::Minimized:
      return m_WindowRectMinimized.Contains(point);
  }
  return false;
}

// --- What is seen

void DevUI::OnGui() {
  const bool isLayout = Gui::Event() == GuiEvent::kLayout;
  Gui::SetDepth(kOnTop);
  // New messages come in and dead pages go out during layout only, so that the events after it
  // find the same controls that were laid out.
  if (isLayout) m_Console.TakeCaptured();
  m_Console.Trim();
  DrawClients();
  if (isLayout) RemoveInvalidPages();
  // Set again after the clients, which may have left another skin behind.
  Gui::SetSkin(m_skin);
  Gui::SetScale(Scale());
  m_ConsoleView.DrawToasts();
  // Comes before the drawing, and runs each time, so that a turned screen or a new dock location
  // takes effect at once.
  FindPlaces();
  switch (m_State) {
    case DevUIState::Hidden:
      return DrawHiddenButton();
    case DevUIState::Button:
      return DrawRevealedButton();
    case DevUIState::Visible:
      return DrawWindow();
    case DevUIState::Minimized:
      return DrawMinimized();
  }
}

void DevUI::DrawClients() {
  // Backwards, so that erasing one client doesn't skip another. The copied pointer keeps the
  // client alive for the warning after the erase.
  for (size_t i = m_Clients.size(); i-- > 0;) {
    std::shared_ptr<DebugOnGUIClient> client = m_Clients[i];
    if (!client->ContextObject || !client->OnDebugGUI) {
      m_Clients.erase(m_Clients.begin() + static_cast<ptrdiff_t>(i));
      Log::Warning(Format("DevUI: Removed Client: {0}", client->Name), client->ContextObject.Get());
    } else if (client->IsEnabled()) {
      Gui::SetSkin(m_skin);
      client->OnDebugGUI();
    }
  }
}

void DevUI::FindPlaces() {
  float width = static_cast<float>(Screen::Width()) / Scale(),
        height = static_cast<float>(Screen::Height()) / Scale();
  // An eighth of the height within limits: 720 gives 90, 300 gives 48 instead of 37.5, and 2000
  // gives 200 instead of 250.
  float side = Clamp(height * 0.125f, 48.0f, 200.0f);
  m_ButtonRect = {0, 0, side, side};
  if (m_IsFullScreen) {
    m_WindowRect = {0, 0, width, height};
    return;
  }
  switch (m_Settings.WindowDockLocation()) {
    case WindowLocation::Top:
      m_WindowRect = {0, 0, width, height / 2};
      break;
    case WindowLocation::Bottom:
      m_WindowRect = {0, height / 2, width, height / 2};
      break;
    case WindowLocation::Left:
      m_WindowRect = {0, 0, width / 2, height};
      break;
    case WindowLocation::Right:
      m_WindowRect = {width / 2, 0, width / 2, height};
      break;
  }
}

// Takes no finger away from what lies under it: it only watches.
void DevUI::DrawHiddenButton() {
  // The press has to begin in the corner; a finger that slides in from elsewhere doesn't count.
  if (Gui::Event() == GuiEvent::kMouseDown) m_IsButtonHeld = Gui::IsMouseIn(m_ButtonRect);
  if (Gui::Event() == GuiEvent::kMouseUp) m_IsButtonHeld = false;
  // Time is added on repaint alone. Other events can come several times in a frame and would count
  // the same DeltaTime again.
  if (Gui::Event() != GuiEvent::kRepaint) return;
  // Asks the input as well, in case the release never arrived here as an event.
  m_IsButtonHeld = m_IsButtonHeld && Input::MouseHeld(0);
  // Leaving the corner sets the time to 0 but keeps the hold, so a finger that comes back starts
  // counting anew.
  m_ButtonDownTime =
      m_IsButtonHeld && Gui::IsMouseIn(m_ButtonRect) ? m_ButtonDownTime + Time::DeltaTime() : 0;
  if (m_ButtonDownTime > m_RequiredButtonDownTime) SetState(DevUIState::Button);
}

void DevUI::DrawRevealedButton() {
  if (Gui::Button(m_ButtonRect, ":-)")) SetState(DevUIState::Visible);
  // The state is read again because the press above may just have opened the window, which must
  // not be hidden.
  if (m_State == DevUIState::Button && Time::Now() - m_StateStartTime > kButtonSeconds) Hide();
}

void DevUI::DrawWindow() {
  const bool isRepaint = Gui::Event() == GuiEvent::kRepaint;
  // This pointer keeps the page alive through the whole method, even if its Remove button is
  // pressed in DrawHeader; it is then drawn one last time.
  std::shared_ptr<DevUIPage> page = CurrentPage();
  Gui::BeginArea(m_WindowRect, &Gui::Skin().box);
  DrawHeader();
  if (page) {
    page->Scroller = Gui::BeginScroll(page->Scroller);
    page->OnPageDraw(*page);
    Gui::EndScroll();
    Rect view = Gui::LastRect();
    // The scroll view's place is relative to the area, so the window's corner is added: x = 8 in a
    // window at 640 becomes 648. It is taken on repaint, when the layout is settled.
    if (isRepaint)
      page->LastRect = {view.x + m_WindowRect.x, view.y + m_WindowRect.y, view.width, view.height};
  }
  Gui::EndArea();
  // Drawn after the area is closed, so that a page's popup lists aren't cut off at its edge and
  // lie above its content.
  if (page) page->OnPostPageDraw(*page);
  m_PagesPopup.DrawOutsideContainer(m_WindowRect);
  // The dead page goes last, when nothing more in this pass uses the selected index.
  if (!page && isRepaint) RemovePage(m_PagesPopup.SelectedIndex());
}

void DevUI::DrawHeader() {
  std::shared_ptr<DevUIPage> page = CurrentPage();
  // Read before the popup is drawn, which may change the selection; page and index must belong
  // together for the Remove button.
  const int index = m_PagesPopup.SelectedIndex();
  const GuiSize tight{.expandWidth = GuiSize::kNo};
  Gui::BeginVertical(&Gui::Skin().box);
  Gui::BeginHorizontal();
  Rect place = Gui::Reserve(m_PagesPopup.DrawRect.width, m_PagesPopup.DrawRect.height, &m_ButtonStyle);
  m_PagesPopup.DrawInsideContainer(place, m_WindowRect);
  if (page && index >= m_FirstRemovablePageIndex) {
    if (!page->ContextGroup) {
      // The context may be a component, whose owner is then looked at, or a scene object itself.
      // Anything else gives null and greys the button out.
      auto* component = dynamic_cast<Component*>(page->ContextObject.Get());
      Ref<SceneObject> object = component ? &component->Owner() : page->ContextObject.As<SceneObject>();
      // The old value is put back below, so the other buttons aren't greyed out along with this
      // one.
      const bool enabled = std::exchange(Gui::enabled, Gui::enabled && object);
      if (Gui::Button("Look At", tight, &m_ButtonStyle)) LookAt(object);
      Gui::enabled = enabled;
    }
    if (Gui::Button("Remove", tight, &m_ButtonStyle)) RemovePage(index);
  }
  Gui::FlexibleSpace();
  m_IsFullScreen = Gui::Toggle(m_IsFullScreen, "Full", tight, &m_ButtonStyle);
  if (Gui::Button("Minimize", tight, &m_ButtonStyle)) SetState(DevUIState::Minimized);
  if (Gui::Button("Close", tight, &m_ButtonStyle)) Hide();
  Gui::EndHorizontal();
  Gui::EndVertical();
}

void DevUI::DrawMinimized() {
  const GuiStyle &line = m_ConsoleView.LineStyle(), &box = Gui::Skin().box;
  float lineHeight = line.HeightOf("X", 100) + line.margin.Vertical();
  // Room for one button or two console lines, whichever is higher: a button of 40 and lines of 25
  // give 50, plus the padding.
  float height = std::max(m_ButtonStyle.fixedHeight + m_ButtonStyle.margin.Vertical(), 2 * lineHeight) +
                 box.padding.Vertical();
  // Keeps the window's x and width but sits at the top, wherever the window is docked.
  m_WindowRectMinimized = {m_WindowRect.x, 0, m_WindowRect.width, height};
  Gui::BeginArea(m_WindowRectMinimized, &box);
  Gui::BeginHorizontal();
  if (m_ConsoleView.HasNewest()) {
    Gui::BeginVertical();
    // Leaves 180 units beside the text for the two buttons.
    m_ConsoleView.DrawNewest(m_WindowRect.width - 180);
    Gui::EndVertical();
  }
  Gui::FlexibleSpace();
  const GuiSize tight{.expandWidth = GuiSize::kNo};
  if (Gui::Button("Restore", tight, &m_ButtonStyle)) Show();
  if (Gui::Button("Close", tight, &m_ButtonStyle)) Hide();
  Gui::EndHorizontal();
  Gui::EndArea();
}

void DevUI::DrawExternal(DevUIPage&) {
  if (m_Clients.empty()) return Gui::Label("There are no debug OnGUI clients added");
  const Color tint = Gui::tint;
  // Goes through a copy, so a client that is added or removed meanwhile doesn't break the loop.
  for (const auto& client : std::vector(m_Clients)) {
    Gui::tint = client->IsEnabled() ? Color(0, 1, 0) : Color(1, 0, 0);
    client->SetIsEnabled(Gui::Toggle(client->IsEnabled(), "", {.height = 30}, &Gui::Skin().button));
    Gui::tint = tint;
    Gui::Label(Gui::LastRect(), client->Name, &m_NameStyle);
  }
  Gui::tint = tint;
}

// A ready-made draw function for group pages: a row per object with its switch, name, position and
// layer. The number in the heading includes objects that are gone, though their rows are left out.
void DevUI::DefaultDrawGroupPage(DevUIPage& page) {
  if (!page.ContextGroup) return Gui::Label("Invalid page group; list of objects destroyed.");
  if (page.ContextGroup->empty()) return Gui::Label("No objects in page group.");
  const GuiSize on{.width = 32}, name{.minWidth = 250}, position{.width = 200}, layer{.width = 120};
  Gui::BeginHorizontal();
  Gui::Label("On", on);
  Gui::Label(Format("Name ({0} total objects)", page.ContextGroup->size()), name);
  Gui::Label("Position", position);
  Gui::Label("Layer", layer);
  Gui::EndHorizontal();
  const Color tint = Gui::tint;
  for (const Ref<SceneObject>& object : *page.ContextGroup) {
    if (!object) continue;
    // The tint follows IsActive and the toggle follows ActiveSelf, so a row can be grey while its
    // own switch is on.
    Gui::tint = object->IsActive() ? Color::White() : Color(0.5f, 0.5f, 0.5f);
    Gui::BeginHorizontal();
    bool isActive = Gui::Toggle(object->ActiveSelf(), "", on);
    if (isActive != object->ActiveSelf()) object->SetActive(isActive);
    Gui::Label(object->Name(), name);
    Vector3 at = object->Position();
    Gui::Label(Format("({0:F2}, {1:F2}, {2:F2})", at.x, at.y, at.z), position);
    Gui::Label(Layers::Name(object->Layer()), layer);
    Gui::EndHorizontal();
    Gui::tint = Color::White();
    Ref<DevUI> devUI = Current();
    if (!devUI) continue;
    const GuiStyle& line = devUI->m_ConsoleView.LineStyle();
    bool wasTarget = devUI->m_DebugCamera.Target == object;
    // Lies over the whole row that just ended, so a click on the row picks the object and a second
    // click lets it go.
    bool isTarget = Gui::Toggle(Gui::LastRect(), wasTarget, "", &line);
    if (isTarget != wasTarget) LookAt(isTarget ? object : nullptr);
  }
  Gui::tint = tint;
}

}  // namespace MirelDebug
