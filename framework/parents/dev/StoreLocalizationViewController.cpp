/*
 * Leads through a list of screens outside their usual flow, by keys, by a small window or by an
 * automatic walk that can take pictures in several languages. GoToViewImpl is the one way to
 * change screens: it hides the current one, takes or makes a copy of the template, fills it with
 * dummy values and lets it appear. The position in the list is kept in the preferences, so the
 * next start resumes there. The walk runs as the named routine "Auto", which lets Escape stop it,
 * and reports its progress through fields that others can read.
 */
#include "framework/parents/dev/StoreLocalizationViewController.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "engine/device/Screen.h"
#include "engine/gui/Gui.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "framework/debug/overlay/DevUI.h"
#include "framework/device/otherapps/PortfolioManager.h"
#include "framework/parents/flows/services/StoreContext.h"
#include "framework/parents/screens/portfolios/OmbrelPortfoliosUtils.h"
#include "framework/play/touch/TouchDispatcher.h"

using namespace engine;
using MirelLocalization::Language;
using MirelLocalization::Locale;
using MirelLocalization::LocaleProvider;
using MirelOmbrelPortfolios::PortfolioManagerProvider;
using MirelTouch::TouchDispatcher;

namespace MirelStore {

static constexpr int kTouchPriority = 99999;
static constexpr float kCaptureDelay = 0.1f;

// Taken through a reference, typeid gives the class that the object really has, so two screens can
// be compared by it.
static const std::type_info& ClassOf(const Object& object) { return typeid(object); }

void StoreLocalizationViewController::Fields(FieldVisitor& f) {
  f("m_Views", m_Views), f("m_CaptureOutputType", m_CaptureOutputType);
  f("m_CaptureScreenshots", m_CurrentAutoPlayConfig.CaptureScreenshots);
}

// --- Coming and going

void StoreLocalizationViewController::OnEnable() {
  if (Ref<TouchDispatcher> dispatcher = TouchDispatcher::Instance())
    dispatcher->Add(this, kTouchPriority, true);
  // OnDisable switches it on again, so the two must stay paired.
  if (Ref<EventSystem> events = EventSystem::Current()) events->SetEnabled(false);
  StartGui();
  // The command line counts only when the portfolios are set up here; a manager that already
  // exists keeps its configuration.
  if (!PortfolioManagerProvider::PortfolioManager()) {
    OmbrelPortfoliosUtils::InitializeOmbrelPortfolios();
    ApplyPortfolioOfCommandLine();
  }
}

void StoreLocalizationViewController::OnDisable() {
  if (Ref<TouchDispatcher> dispatcher = TouchDispatcher::Instance()) dispatcher->Remove(this);
  // Searched for in the world and not asked for as the current one, because OnEnable has disabled
  // it.
  if (Ref<EventSystem> events = World::FindFirst<EventSystem>()) events->SetEnabled(true);
}

// The app's own words follow a "--".
void StoreLocalizationViewController::ApplyPortfolioOfCommandLine() {
  const auto& manager = PortfolioManagerProvider::PortfolioManager();
  // Linux separates the words in this file by zero bytes.
  std::vector<std::string> words = Split(Files::Read("/proc/self/cmdline").value_or(""), '\0');
  auto name = std::find(words.begin(), words.end(), "-portfolio");
  // The increment moves from the option to its value, so the tests must stay in this order:
  // "-portfolio" as the last word ends at the second comparison, before anything is read.
  if (!manager || name == words.end() || ++name == words.end() || name->empty()) return;
  if (manager->GetPortfolio(*name))
    manager->ApplyConfiguration(*name);
  else
    Log::Error("[StoreLocalizationViewController] Unknown portfolio identifier " + *name);
}

Routine StoreLocalizationViewController::Begin() {
  Log::Info(Format("Current Resolution: {0} x {1}", Screen::Width(), Screen::Height()),
            StoreContext::Store());
  // The stored index may come from a longer list; SetIndex brings it into range before it is used.
  SetIndex(Preferences::GetInt(IndexKey));
  if (!m_Views.empty()) co_await GoToViewImpl(m_Views[static_cast<size_t>(m_Index)], false);
  // The window is held back until the first screen has appeared.
  m_IsGuiEnabled = true;
  if (View()) co_await View()->ShowPage(0);
}

void StoreLocalizationViewController::SetIndex(int index) {
  // With 5 screens a stored 7 becomes 4. An empty list gives 0, which is no valid index, so
  // callers check for emptiness before they use it.
  m_Index = Clamp(index, 0, std::max(0, static_cast<int>(m_Views.size()) - 1));
  Preferences::SetInt(IndexKey, m_Index);
}
void StoreLocalizationViewController::ClearPlayerPrefs() { Preferences::Delete(IndexKey); }
std::string StoreLocalizationViewController::LastOutputFilePath() {
  return Preferences::GetString(LastOutputFilePathKey);
}

// --- One screen after the other

Routine StoreLocalizationViewController::HideCurrent(bool animated) {
  Ref<MirelStore::View> view = View();
  if (!view) co_return;
  if (view->Owner().IsActive()) co_await view->Disappear(animated);
  // Asked again because the screen may have been destroyed while it was disappearing.
  if (view) view->Owner().SetActive(false);
}

Ref<View> StoreLocalizationViewController::CopyOf(const Template& view) {
  // A reference to the map's own entry: the assignment at the end stores the new copy there. Each
  // template is thus copied once and reused, unless its entry is empty.
  Ref<MirelStore::View>& copy = m_SpawnedViews[view.Get()];
  if (copy) return copy;
  Ref<Canvas> canvas = GetBelow<Canvas>();
  Ref<SceneObject> object = Instantiate(&view->Owner(), canvas ? &canvas->Owner() : &Owner());
  object->SetName(view->OwnerName());
  // Stays hidden until Fill switches it on.
  object->SetActive(false);
  return copy = object->Get<MirelStore::View>();
}

// Whatever a screen lacks without the app around it, the others can still be seen.
bool StoreLocalizationViewController::Fill(MirelStore::View& view) const {
  // Activation is inside the block too, since a screen may already throw while it wakes up. After
  // a failure it stays the current one, so the next change of screen hides it as usual.
  try {
    view.Owner().SetActive(true);
    view.InitializeDummyValues();
    view.Repaint();
    return true;
  } catch (...) {
    Log::Error(Format("Exception when trying to show viewStruct '{0}'", view.OwnerName()));
    ReportException(&view);
    return false;
  }
}

Routine StoreLocalizationViewController::GoToViewImpl(Template view, bool animated) {
  co_await HideCurrent(animated);
  // An empty template only hides what is shown; the walk uses this to begin and end with no
  // screen.
  if (!view) co_return;
  Ref<MirelStore::View> copy = CopyOf(view);
  if (!copy) co_return;
  m_CurrentPage = 0;
  // Set before Fill, so that View() already answers with the new screen even if filling it fails.
  m_ViewStruct = {copy, {}};
  if (Fill(*copy)) co_await copy->Appear(animated);
}

Routine StoreLocalizationViewController::GoToNextView() {
  if (m_Views.empty()) co_return;
  SetIndex((m_Index + 1) % static_cast<int>(m_Views.size()));
  co_await GoToViewImpl(m_Views[static_cast<size_t>(m_Index)], false);
}
Routine StoreLocalizationViewController::GoToPreviousView() {
  if (m_Views.empty()) co_return;
  const int count = static_cast<int>(m_Views.size());
  // Adding the count keeps the sum from going below zero: from 0 of 5 screens it is 4 % 5, the
  // last one.
  SetIndex((m_Index + count - 1) % count);
  co_await GoToViewImpl(m_Views[static_cast<size_t>(m_Index)], false);
}

// Wraps round at both ends: page 0 of 3 with step -1 gives 2. With a count of 0 the divisor is 1
// and the result 0.
static int Step(int index, int step, int count) { return (index + step + count) % std::max(1, count); }

void StoreLocalizationViewController::StepPage(int step) {
  if (!View()) return;
  m_CurrentPage = Step(m_CurrentPage, step, View()->NumberOfPages());
  StartRoutine(View()->ShowPage(m_CurrentPage));
  View()->Repaint();
}

void StoreLocalizationViewController::StepLanguage(int step) {
  const std::vector<Language>& languages = Language::DefaultLanguages();
  m_CurrentLanguageIndex = Step(m_CurrentLanguageIndex, step, static_cast<int>(languages.size()));
  SetLanguage(languages[static_cast<size_t>(m_CurrentLanguageIndex)]);
  if (View()) View()->Repaint();
}

void StoreLocalizationViewController::SetLanguage(const Language& language) {
  // Read first so that the stored locale identifier survives; only the preferred languages are
  // replaced, by this single one.
  LocaleProvider::Json stored = LocaleProvider::ReadFromPlayerPrefs();
  stored.preferredLanguageIdentifiers = {language.Identifier()};
  LocaleProvider::WriteToPlayerPrefs(stored);
  Locale::SetCurrent(LocaleProvider::GetLocale());
}

// --- Keys and fingers

void StoreLocalizationViewController::OnFrame() {
  if (!m_IsUsingInputKeys) return;
  // During a walk that takes pictures these keys are ignored, as they would change the screen
  // under the capture. Escape below works all the same.
  if (!IsCycling() || !m_CurrentAutoPlayConfig.CaptureScreenshots) {
    if (Input::KeyWentDown(Key::kLeft))
      StartRoutine(GoToPreviousView());
    else if (Input::KeyWentDown(Key::kRight))
      StartRoutine(GoToNextView());
    if (Input::KeyWentDown(Key::kUp)) StepPage(1);
    if (Input::KeyWentDown(Key::kDown)) StepPage(-1);
    if (Input::KeyWentDown(Key::kPeriod))
      StepLanguage(1);
    else if (Input::KeyWentDown(Key::kComma))
      StepLanguage(-1);
    if (Input::KeyWentDown(Key::kSpace)) m_IsGuiEnabled = !m_IsGuiEnabled;
  }
  if (!Input::KeyWentDown(Key::kEscape)) return;
  // Asked before the routine is stopped: Escape brings the window back when it ends a walk, and
  // hides it otherwise.
  m_IsGuiEnabled = IsCycling();
  m_Routines.StopCoroutine("Auto");
}

bool StoreLocalizationViewController::OnTouchBegan(MirelTouch::Touch& touch) {
  // Touches count from the bottom and the window from the top, in scaled units: on a screen 1000
  // high, y 900 becomes 100, and at scale 2 that is 50.
  Vector2 point(touch.Position().x, static_cast<float>(Screen::Height()) - touch.Position().y);
  return IsGuiVisible() && m_WindowRect.Contains(point / MirelDebug::DevUI::Instance()->Scale());
}

void StoreLocalizationViewController::OnGui() {
  if (!IsGuiVisible()) return;
  Gui::SetScale(MirelDebug::DevUI::Instance()->Scale());
  // The rectangle comes back moved if the window was dragged, and OnTouchBegan tests against it.
  m_WindowRect =
      Gui::Window(InstanceId(), m_WindowRect, "", {this, &StoreLocalizationViewController::DrawWindow});
}

void StoreLocalizationViewController::DrawWindow() {
  const GuiSize high{.minHeight = 50};
  AutoPlayConfig& config = m_CurrentAutoPlayConfig;
  m_Scroller = Gui::BeginScroll(m_Scroller);
  config.Restart = Gui::Toggle(config.Restart, "Restart Cycle From First Screen", high);
  config.IncludeAllLanguages = Gui::Toggle(config.IncludeAllLanguages, "Include All languages", high);
  // The slider has no say while pictures are taken, since the walk then uses kCaptureDelay.
  const bool enabled = std::exchange(Gui::enabled, Gui::enabled && !config.CaptureScreenshots);
  Gui::BeginHorizontal();
  Gui::Label(Format("Cycle Time: {0:0.#}s", m_NonCaptureCycleTime), high);
  m_NonCaptureCycleTime = Gui::Slider(m_NonCaptureCycleTime, 0.1f, 5, high);
  Gui::EndHorizontal();
  Gui::enabled = enabled;
  if (Gui::Button("Start Cycling Through Screens", high)) {
    // The delay goes into a copy; the walk takes it over as the current configuration when it
    // starts.
    AutoPlayConfig walk = config;
    walk.DelaySeconds = config.CaptureScreenshots ? kCaptureDelay : m_NonCaptureCycleTime;
    StartAutomatedCapture(walk, {});
  }
  Gui::BeginHorizontal();
  if (Gui::Button("<", high)) StartRoutine(GoToPreviousView());
  if (Gui::Button(">", high)) StartRoutine(GoToNextView());
  Gui::EndHorizontal();
  Gui::EndScroll();
  Gui::DragWindow();
}

// --- The walk

static Routine CallWhenOver(Routine walk, Action callback) {
  // The callback isn't part of the walk itself, so AutoPlay needs to know nothing of who started
  // it.
  co_await std::move(walk);
  callback();
}

void StoreLocalizationViewController::StartAutomatedCapture(const AutoPlayConfig& config, Action callback) {
  // A second start during a walk is dropped, and its callback is not called.
  if (IsCycling()) return;
  m_Routines.StartCoroutine("Auto", AutoPlay(config));
  StartRoutine(CallWhenOver(m_Routines.WaitForCoroutine("Auto"), std::move(callback)));
}

// Takes the configuration by value, because the routine lives on across its pauses while the
// caller's local copy is gone.
Routine StoreLocalizationViewController::AutoPlay(AutoPlayConfig config) {
  if (m_CaptureOutputType == CaptureOutputTypes::CSVCapture)
    m_Capture = std::make_shared<CSVViewCapture>();
  else
    m_Capture = std::make_shared<DefaultViewCapture>();
  m_Capture->InitializeCapture();
  m_CurrentAutoPlayConfig = config;
  AutoPlayProgress = 0;
  AutoPlayInfo = "Starting";
  if (config.Restart) {
    // The loop steps on before it shows anything, so starting from the last screen makes the first
    // step land on 0: with 5 screens, (4 + 1) % 5.
    SetIndex(static_cast<int>(m_Views.size()) - 1);
    co_await GoToViewImpl(nullptr, false);
  }
  co_await Seconds(config.DelaySeconds);
  // Remembered because each round changes the stored language; it is put back after the last one.
  const Language before = Locale::Current().GetLanguage();
  std::vector<Language> languages{before};
  if (config.IncludeAllLanguages) languages = Language::DefaultLanguages();
  m_ShownViews = m_Screenshots = 0;
  // The share of one screen in one language: 3 languages and 20 screens give 1/60. The lower bound
  // avoids dividing by zero when there are no screens.
  m_ProgressStep = 1 / static_cast<float>(std::max<size_t>(1, languages.size() * m_Views.size()));
  for (const Language& language : languages) co_await RunLanguage(config, language);
  SetLanguage(before);
  co_await GoToViewImpl(nullptr, false);
  if (config.CaptureScreenshots)
    Log::Info(Format("Captured {0} screenshots in {1} language(s) of {2} StoreLocalizationView",
                     m_Screenshots, languages.size(), m_Views.size()),
              StoreContext::Store());
  AutoPlayProgress = 1;
  AutoPlayInfo = "Complete";
  m_Capture->CompleteCapture();
  // Saved before the listeners are called, so that they can already read it through
  // LastOutputFilePath.
  Preferences::SetString(LastOutputFilePathKey, m_Capture->FilePath());
  OnAutomatedCaptureComplete(this);
}

Routine StoreLocalizationViewController::RunLanguage(AutoPlayConfig config, Language language) {
  SetLanguage(language);
  // As many steps as there are screens go once round the list, so without a restart the round
  // begins after the current screen and ends on it. The next language then begins at the same
  // place.
  for (size_t i = 0; i < m_Views.size(); ++i) {
    co_await GoToNextView();
    // Clamped because the product may round to slightly more than 1.
    AutoPlayProgress = Clamp01(static_cast<float>(++m_ShownViews) * m_ProgressStep);
    AutoPlayInfo = Format("[{0}] {1}", language.Identifier(), View() ? ClassName(ClassOf(*View())) : "n/a");
    std::string suffix = SuffixAmongSame() + config.ScreenshotFileSuffix;
    // A screen that could not be copied is passed over, but still counts towards the progress.
    if (config.CaptureScreenshots && View()) co_await Capture(suffix, language);
    co_await Seconds(config.DelaySeconds);
  }
}

// "-1of2" for the first of two screens of one class; empty for a class that has one.
std::string StoreLocalizationViewController::SuffixAmongSame() const {
  int position = 0, count = 0;
  // Compares the templates in the list, not the copies on show, and needs a valid index; the walk
  // asks only from inside its loop over the screens.
  const std::type_info& type = ClassOf(*m_Views[static_cast<size_t>(m_Index)]);
  for (size_t i = 0; i < m_Views.size(); ++i) {
    if (ClassOf(*m_Views[i]) != type) continue;
    ++count;
    // Taken after the count has risen, so positions start at 1: for the classes A, B, A and index
    // 2 the result is "-2of2".
    if (static_cast<int>(i) == m_Index) position = count;
  }
  if (count < 2) return {};
  Log::Info(Format("View type {0} is used {1} times; {2} is {3}/{1}", ClassName(type), count,
                   m_Views[static_cast<size_t>(m_Index)]->OwnerName(), position),
            StoreContext::Store());
  return Format("-{0}of{1}", position, count);
}

Routine StoreLocalizationViewController::Capture(std::string suffix, Language language) {
  const int pages = View()->NumberOfPages();
  for (int page = 0; page < pages; ++page) {
    co_await NextFrame();
    // A single page is already on show from GoToViewImpl. Otherwise each page gets a further frame
    // after its repaint, before the picture is taken.
    if (pages > 1) {
      co_await View()->ShowPage(page);
      View()->Repaint();
      co_await NextFrame();
    }
    // Pages are numbered from 1 and only when there are several: "-1of2" becomes "-1of2 (page 1)"
    // for the first.
    co_await m_Capture->CaptureScreenshot(pages > 1 ? Format("{0} (page {1})", suffix, page + 1) : suffix,
                                          m_ViewStruct, language);
    ++m_Screenshots;
  }
}

}  // namespace MirelStore
