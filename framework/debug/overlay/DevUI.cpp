/*
 * Runs the developers' overlay, which is hidden, a small button, a window or a minimized strip.
 * Each GUI event passes through OnGui: it draws clients and toasts, works out the rectangles and
 * draws what the current state calls for. HitTest answers from the same rectangles, so touches and
 * picture agree. Captured log lines feed the console's page, the toasts and bug reports. Calls
 * that add a page or a client return null when there is no overlay or the build doesn't want them.
 */
#include "framework/debug/overlay/DevUI.h"

#include <algorithm>

#include "engine/content/Resources.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scenes.h"
#include "framework/debug/overlay/DevUIRaycaster.h"
#include "framework/debug/reports/BugReporter.h"
#include "framework/debug/reports/SystemInfo.h"
#include "framework/debug/windows/FrameRateStatsWindow.h"
#include "framework/debug/windows/MemoryStatsWindow.h"
#include "framework/pictures/artboard/ScreenUtility.h"
#include "framework/play/touch/TouchDispatcher.h"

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
  // Starting this early also catches lines that are logged while the skin is loaded and the pages
  // are set up.
  m_Console.BeginCapture();
  m_skin = Resources::Load<GuiSkin>("DevUISkin");
  if (!m_skin) m_skin = GuiSkin::Default();
  MakeStyles();
  m_Pages.Add(
      {this, {}, "Settings", {&m_Settings, &DevUISettings::Draw}, {&m_Settings, &DevUISettings::PostDraw}},
      true);
  m_Pages.Add({this, {}, "External", {&m_Clients, &DebugClients::DrawPage}}, true);
  m_Pages.Add({this, {}, "Console", {&m_ConsoleView, &ConsoleView::DrawPage}}, true);
  m_Pages.KeepThoseForGood();
  constexpr int kFirst = std::numeric_limits<int>::min();
  // Loaded before the two groups below are added: Add leaves an existing group as it is, so the
  // stored levels win. The lowest possible order puts "Ungrouped" in front, where the groups
  // expect their fallback, and "DevUI" comes next.
  m_Console.Groups.Load();
  m_Console.Groups.Add("Ungrouped", nullptr, kFirst);
  m_Console.Groups.Add("DevUI", this, kFirst + 1);
}

void DevUI::MakeStyles() {
  m_ButtonStyle = m_skin->button;
  // A skin that fixes no height gets 32, because the popup list and the minimized strip are
  // measured by it.
  if (m_ButtonStyle.fixedHeight == 0) m_ButtonStyle.fixedHeight = 32;
  m_PopupListStyle = m_skin->button;
  m_PopupListStyle.margin = {};
  m_PopupListStyle.fixedHeight = m_ButtonStyle.fixedHeight;
  // The struct is local, but the styles it points to are members or belong to the skin that m_skin
  // holds.
  PopupStyles styles{&m_ButtonStyle, &m_skin->box, &m_PopupListStyle};
  m_Pages.MakePopup(styles);
  m_Clients.MakeStyles(m_ButtonStyle);
  m_Settings.MakePopups(styles);
  m_ConsoleView.MakeStyles(*m_skin);
}

void DevUI::OnEnable() {
  // Tied to being enabled, so that an overlay that is switched off isn't left with the dispatcher.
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
    heard_.To(reporter->OnCreateBugReport, this, &DevUI::OnCreateBugReport);
}

void DevUI::OnDestroy() {
  // If a newer overlay has taken over instance_, the capture goes on for that one.
  if (instance_ == this) {
    instance_ = nullptr;
    m_Console.EndCapture();
  }
}

void DevUI::OnFrame() { m_DebugCamera.Follow(Owner(), m_Settings.WindowDockLocation()); }

// --- Pages and clients

static bool IsWanted([[maybe_unused]] bool availableInRelease) {
#ifdef MIREL_DEBUG
  // A debug build takes everything; any other takes only what its caller marked for release.
  return true;
#else
  return availableInRelease;
#endif
}

std::shared_ptr<DevUIPage> DevUI::AddPage(const std::string& pageName, Object* context, DrawPage onDrawPage,
                                          DrawPage onPostDrawPage, bool silent, bool availableInRelease) {
  Ref<DevUI> devUI = Instance();
  if (!devUI || !IsWanted(availableInRelease)) return nullptr;
  // Done before the name is checked, so that a page whose context is gone doesn't block its name.
  devUI->m_Pages.RemoveInvalid();
  // A name already in use gives null. AddGroupPage makes no such check.
  if (devUI->m_Pages.Contains(pageName)) return nullptr;
  return devUI->m_Pages.Add({context, {}, pageName, std::move(onDrawPage), std::move(onPostDrawPage)},
                            silent);
}

std::shared_ptr<DevUIPage> DevUI::AddGroupPage(const std::string& pageName, DevUIPage::Group contexts,
                                               DrawPage onDrawPage, DrawPage onPostDrawPage, bool silent,
                                               bool availableInRelease) {
  Ref<DevUI> devUI = Instance();
  if (!devUI || !IsWanted(availableInRelease)) return nullptr;
  return devUI->m_Pages.Add(
      {{}, std::move(contexts), pageName, std::move(onDrawPage), std::move(onPostDrawPage)}, silent);
}

void DevUI::ShowToGrownUp(const std::string& page) {
  // Holds a Ref that is tested when it runs, because the answer may come after the overlay is
  // gone.
  const Action show = [self = Ref<DevUI>(this), page] {
    if (self) page.empty() ? self->Show() : self->ShowPage(page);
  };
  // Nobody is asked if no question is set, or if the overlay is already open or minimized. A click
  // on a toast then goes straight to its page.
  if (!AskGrownUp || m_State == DevUIState::Visible || m_State == DevUIState::Minimized) return show();
  // Stays hidden unless the question ends in a call of show.
  Hide();
  AskGrownUp(show);
}

void DevUI::ShowPage(const std::string& name) {
  m_Pages.Select(name);
  Show();
}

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
  devUI->m_Clients.Add(client);
  if (!silent) Log::Info(Format("DevUI: Added Client: {0}", name), context);
  return client;
}

// --- The console

void DevUI::AddConsoleMessageGroup(const std::string& name, Object* context, int order) {
  m_Console.Groups.Add(name, context, order);
}
Ref<SceneObject> DevUI::AddConsoleMessageGroup(const std::string& name, int order) {
  // The new object lends the group its instance id: lines logged with it as context follow the
  // group's level. The group drops it once the object is gone, so it has to live as long as the
  // group should match.
  Ref<SceneObject> context = SceneObject::Create("AutoGroupContext-" + name, &Owner());
  AddConsoleMessageGroup(name, context.Get(), order);
  return context;
}

std::vector<ConsoleMessage> DevUI::ConsoleMessagesCopy() const {
  // Lines captured since the last layout event are not in the list yet.
  return {m_Console.Messages().begin(), m_Console.Messages().end()};
}
void DevUI::LogJson(LogKind kind, const Object* context, const std::string& format, const std::string& json) {
  // The JSON is passed as an argument, so that its braces aren't taken for placeholders of the
  // format.
  Log::Write(kind, Format(format, json), context);
}
void DevUI::OnCreateBugReport(BugReport& report) {
  // These texts were masked when they were queued, so the report gets them without the secrets
  // found then.
  report.Add("appInfo", Json::DevUI::Create(ConsoleMessagesCopy()));
}

// --- The small picture

void DevUI::LookAt(Ref<SceneObject> target) {
  if (Ref<DevUI> devUI = Current()) devUI->m_DebugCamera.Target = std::move(target);
}

static bool IsAbout(int32_t context, const SceneObject& object) {
  const std::vector<Component*>& components = object.Components();
  // A line can be about a scene object or one of its components; both lead to the object.
  return object.InstanceId() == context ||
         std::any_of(components.begin(), components.end(),
                     [&](const Component* component) { return component->InstanceId() == context; });
}
bool DevUI::IsLookingAt(int32_t context) const {
  // A context of 0 means that the line is about no object, so it must not match.
  return context != 0 && m_DebugCamera.Target && IsAbout(context, *m_DebugCamera.Target);
}

static SceneObject* FindBelow(const std::vector<SceneObject*>& objects, int32_t context) {
  for (SceneObject* object : objects) {
    // The object comes before its children, so the search goes down one branch before it tries the
    // next.
    if (IsAbout(context, *object)) return object;
    if (SceneObject* found = FindBelow(object->Children(), context)) return found;
  }
  return nullptr;
}
Ref<SceneObject> DevUI::FindOwner(int32_t context) {
  std::vector<Scene*> scenes = Scenes::Loaded();
  // Added to the list as well, so that objects kept there, outside the loaded scenes, are found
  // too.
  scenes.push_back(Scenes::Persistent());
  for (const Scene* scene : scenes)
    if (SceneObject* found = FindBelow(scene->roots, context)) return found;
  return nullptr;
}

// --- States

void DevUI::SetState(DevUIState state) {
  // Setting the same state again must not restart its clock.
  if (state == m_State) return;
  m_State = state;
  m_StateStartTime = Time::Now();
  // Each state begins with no hold counted, so a finger from before can't reveal the button again
  // at once.
  m_ButtonDownTime = 0;
  m_IsButtonHeld = false;
  if (state == DevUIState::Button) m_RequiredButtonDownTime = kAgainSeconds;
}

bool DevUI::HitTest(Vector2 screenPosition) const {
  // Turns a position in pixels from the bottom into scaled units from the top: on a screen 1000
  // high at scale 2, y = 900 becomes 50.
  Vector2 point =
      Vector2(screenPosition.x, static_cast<float>(Screen::Height()) - screenPosition.y) / Scale();
  // Clients are drawn in every state, so they are asked before the state matters, even while the
  // overlay is hidden.
  if (m_Clients.HitTest(point)) return true;
  switch (m_State) {
    case DevUIState::Hidden:
      // The watched corner isn't claimed, so the scene still gets its touches.
      return false;
    case DevUIState::Button:
      return m_ButtonRect.Contains(point);
    case DevUIState::Visible:
      // Open popups can reach beyond the window, so they are tested on their own.
      return m_WindowRect.Contains(point) || m_Pages.PagesPopup.Hit(point) || m_Settings.HitPopup(point);
    case DevUIState::Minimized:
      return m_WindowRectMinimized.Contains(point);
  }
  return false;
}

// --- What is seen

void DevUI::OnGui() {
  // The GUI runs this several times in a frame, with layout first. Lines come in and dead pages go
  // only then, because later events must find the same controls that were laid out.
  const bool isLayout = Gui::Event() == GuiEvent::kLayout;
  Gui::SetDepth(kOnTop);
  if (isLayout) m_Console.TakeCaptured();
  m_Console.Trim();
  // Drawn before the overlay sets its own skin and scale, so those settings don't reach the
  // clients from here.
  m_Clients.Draw(m_skin);
  if (isLayout) m_Pages.RemoveInvalid();
  Gui::SetSkin(m_skin);
  Gui::SetScale(Scale());
  m_ConsoleView.DrawToasts();
  // Worked out anew on each event, so a turned screen or another dock counts at once. The drawing
  // below reads these rectangles.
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

void DevUI::FindPlaces() {
  float width = static_cast<float>(Screen::Width()) / Scale(),
        height = static_cast<float>(Screen::Height()) / Scale();
  // An eighth of the height within limits: 720 gives 90, while 300 would give 37.5 and is raised
  // to 48.
  float side = Clamp(height * 0.125f, 48.0f, 200.0f);
  m_ButtonRect = {0, 0, side, side};
  if (m_IsFullScreen) {
    // Full screen overrides the dock location.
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

// Only watches, so that what lies under it works as ever. A finger that stayed long enough belongs to
// developers: it must not press anything when it lifts.
void DevUI::DrawHiddenButton() {
  if (Gui::Event() == GuiEvent::kMouseDown) m_IsButtonHeld = Gui::IsMouseIn(m_ButtonRect);
  if (Gui::Event() == GuiEvent::kMouseUp) m_IsButtonHeld = false;
  // Time is added on repaint only; adding it on every event would count a frame's time more than
  // once.
  if (Gui::Event() != GuiEvent::kRepaint) return;
  // Checked against the input itself, in case the mouse-up event didn't get here.
  m_IsButtonHeld = m_IsButtonHeld && Input::MouseHeld(0);
  // Leaving the corner sets the count to 0 but keeps the hold, so a finger that slides back starts
  // over.
  m_ButtonDownTime =
      m_IsButtonHeld && Gui::IsMouseIn(m_ButtonRect) ? m_ButtonDownTime + Time::DeltaTime() : 0;
  if (m_ButtonDownTime <= m_RequiredButtonDownTime) return;
  SetState(DevUIState::Button);
  InputEvents::CancelTouches();
}

void DevUI::DrawRevealedButton() {
  if (Gui::Button(m_ButtonRect, ":-)")) ShowToGrownUp();
  // The click above may have changed the state, so it is tested again. Otherwise the timeout could
  // close a window that has just opened.
  if (m_State == DevUIState::Button && Time::Now() - m_StateStartTime > kButtonSeconds) Hide();
}

void DevUI::DrawWindow() {
  const bool isRepaint = Gui::Event() == GuiEvent::kRepaint;
  // This shared pointer keeps the page alive to the end of the method, even if the header's
  // "Remove" takes it off the list.
  std::shared_ptr<DevUIPage> page = m_Pages.Current();
  Gui::BeginArea(m_WindowRect, &Gui::Skin().box);
  DrawHeader();
  if (page) {
    page->Scroller = Gui::BeginScroll(page->Scroller);
    page->OnPageDraw(*page);
    Gui::EndScroll();
    // Must directly follow EndScroll to get the scroll view's rectangle. It is relative to the
    // area, so the window's corner is added before the page stores it.
    Rect view = Gui::LastRect();
    if (isRepaint)
      page->LastRect = {view.x + m_WindowRect.x, view.y + m_WindowRect.y, view.width, view.height};
  }
  Gui::EndArea();
  // Called after the area is closed, so the page can draw in screen units instead of the window's
  // own.
  if (page) page->OnPostPageDraw(*page);
  m_Pages.PagesPopup.DrawOutsideContainer(m_WindowRect);
  // Waits for repaint, so the pages don't change between layout and the events that rely on it.
  if (!page && isRepaint) m_Pages.RemoveCurrent();
}

void DevUI::DrawHeader() {
  std::shared_ptr<DevUIPage> page = m_Pages.Current();
  Popup& pages = m_Pages.PagesPopup;
  const GuiSize tight{.expandWidth = GuiSize::kNo};
  Gui::BeginVertical(&Gui::Skin().box);
  Gui::BeginHorizontal();
  // Only the button has its place here; the rest of the popup is drawn in DrawWindow after the
  // area ends, on top of the page.
  Rect place = Gui::Reserve(pages.DrawRect.width, pages.DrawRect.height, &m_ButtonStyle);
  pages.DrawInsideContainer(place, m_WindowRect);
  if (page && m_Pages.IsCurrentRemovable()) {
    // A group page has several contexts, so there is no single object to look at.
    if (!page->ContextGroup) {
      // The context can be a component, which leads to its owner, or a scene object. With anything
      // else, or a context that is gone, object is empty and the button is disabled.
      auto* component = dynamic_cast<Component*>(page->ContextObject.Get());
      Ref<SceneObject> object = component ? &component->Owner() : page->ContextObject.As<SceneObject>();
      const bool enabled = std::exchange(Gui::enabled, Gui::enabled && object);
      if (Gui::Button("Look At", tight, &m_ButtonStyle)) LookAt(object);
      Gui::enabled = enabled;
    }
    if (Gui::Button("Remove", tight, &m_ButtonStyle)) m_Pages.RemoveCurrent();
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
  // Room for the buttons or for two console lines, whichever is higher: buttons of 36 and lines of
  // 20 give 40, plus the padding.
  float height = std::max(m_ButtonStyle.fixedHeight + m_ButtonStyle.margin.Vertical(), 2 * lineHeight) +
                 box.padding.Vertical();
  // Takes the window's left edge and width but stays at the top, wherever the window is docked.
  m_WindowRectMinimized = {m_WindowRect.x, 0, m_WindowRect.width, height};
  Gui::BeginArea(m_WindowRectMinimized, &box);
  Gui::BeginHorizontal();
  if (m_ConsoleView.HasNewest()) {
    Gui::BeginVertical();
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

}  // namespace MirelDebug
