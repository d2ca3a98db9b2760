/*
 * Draws two pages in the developers' overlay and adds a section to bug reports. Each component
 * registers its page in OnStart, and the overlay then calls back to draw it. The server page shows
 * a snapshot that only the Refresh button renews, so drawing reads the kept operation and its
 * formatted text. The report component also listens for new reports and attaches the language and
 * connection data as they are at that moment.
 */
#include "framework/parents/dev/StoreDevPages.h"

#include "engine/core/EnumNames.h"
#include "engine/core/Text.h"
#include "framework/debug/overlay/DevUI.h"
#include "framework/debug/reports/BugReporter.h"
#include "framework/device/DeviceUtil.h"
#include "framework/parents/dev/StoreDevUIHelpers.h"
#include "framework/parents/flows/StoreFacade.h"
#include "framework/parents/flows/services/StoreServices.h"
#include "framework/parents/flows/settings/StorePrefs.h"

using namespace engine;
using MirelDebug::BugReporter;
using MirelDebug::DevUI;
using MirelDeviceInfo::DeviceUtil;

namespace MirelStore {

// --- What the server says

void StoreWebServicePrefsDevUI::OnStart() {
  DevUI::AddPage("Store Server Config", this, {this, &StoreWebServicePrefsDevUI::OnDebugGUIDrawPage}, {},
                 false, true);
}

void StoreWebServicePrefsDevUI::OnDebugGUIDrawPage(MirelDebug::DevUIPage&) {
  Gui::BeginVertical(&StoreDevUIHelpers::OpaqueBoxStyle());
  Gui::Space(20);
  DrawStoreOperationsStatus();
  Gui::Space(20);
  Gui::EndVertical();
}

void StoreWebServicePrefsDevUI::DrawStoreOperationsStatus() {
  // Refresh uses the model without a check of its own, so this return has to stay ahead of the
  // button.
  if (!StoreServices::Get<IStoreModel>()) return;
  Ref<StorePrefs> prefs = StorePrefs::Find();
  Gui::BeginVertical(&Gui::Skin().box);
  StoreDevUIHelpers::Title("Web Configuration");
  Gui::Label(Format("Product line : {0}", prefs ? prefs->WebService().ConfigProductLine() : "Unknown"));
  Gui::Label("Mocking enabled : False (MIREL_DEBUG is off)");
  if (Gui::Button("Refresh", {}, &StoreDevUIHelpers::ButtonStyle())) Refresh();
  DrawDefineFlow();
  Gui::Label(Format("Built for : {0}", NameOf(StorePrefs_Generated::Instance()->Environment())));
  // A reference, so the toggle below changes the static setting itself and not a local copy.
  bool& overlay = StoreBundlesAppUtil::DoesAppSupportStoreOverlayFeature;
  overlay = Gui::Toggle(overlay, "Store pages open over the app");
  Gui::EndVertical();
}

void StoreWebServicePrefsDevUI::Refresh() {
  // The operation and its text are replaced together, so the state shown always belongs to the
  // text under it. Formatting here spares doing it again at each drawing.
  m_DefineFlowOperation = StoreServices::Get<IStoreModel>()->Config().DefineFlow();
  std::string data = m_DefineFlowOperation ? m_DefineFlowOperation->RawData() : "";
  m_DefineFlowJsonString = data.empty() ? "Empty" : FormatJson(data);
}

void StoreWebServicePrefsDevUI::DrawDefineFlow() {
  // Built at the first drawing, when the skin is there to copy from, and kept from then on.
  static const GuiStyle& wide = *[] {
    auto style = new GuiStyle(Gui::Skin().button);
    style->fixedHeight = 50;
    style->fixedWidth = 400;
    return style;
  }();
  OperationState state = m_DefineFlowOperation ? m_DefineFlowOperation->State() : OperationState::Unknown;
  // Whatever is neither Complete nor Unknown reads as failed. Before the first refresh there is no
  // operation, which counts as Unknown.
  StoreDevUIHelpers::Subtitle(state == OperationState::Complete  ? "Define Flow: <color=green>OK</color>"
                              : state == OperationState::Unknown ? "Define Flow: <color=grey>Unknown</color>"
                                                                 : "Define Flow: <color=red>Failed</color>");
  if (state != OperationState::Complete) return;
  const char* text = m_HideDefineFlowDetails ? "Show Definite Flow Info" : "Hide Define Flow Info";
  // The toggle is on while the details are open, the opposite of the field, hence a negation on
  // the way in and another on the way out.
  m_HideDefineFlowDetails = !Gui::Toggle(!m_HideDefineFlowDetails, text, {}, &wide);
  if (!m_HideDefineFlowDetails) Gui::TextArea(m_DefineFlowJsonString);
}

// Commas inside texts stay where they are; brackets there count like all others.
std::string StoreWebServicePrefsDevUI::FormatJson(const std::string& json) {
  // An object with the list [1,2] under "a" opens with a brace and a break at depth 1; then come
  // "a":[ and a break at depth 2, then 1, and 2 on lines of their own, and each closing bracket
  // stands on a line one step further out.
  std::string text;
  int depth = 0, quotes = 0;
  auto breakLine = [&] {
    text += "\n";
    for (int i = 0; i < depth; ++i) text += "    ";
  };
  for (char c : json) {
    // An odd number of quotes so far means that this character is inside a text.
    bool inText = quotes % 2 == 1;
    quotes += c == '"';
    if (c == '}' || c == ']') {
      // The depth falls before the break, so that the closing bracket lines up with the line that
      // opened it.
      --depth;
      breakLine();
    }
    text += c;
    depth += c == '{' || c == '[';
    if (c == '{' || c == '[' || (c == ',' && !inText)) breakLine();
  }
  return text;
}

// --- Bug reports

EnvironmentInfo EnvironmentInfo::Default() {
  auto locale = MirelLocalization::LocaleProvider::ReadFromPlayerPrefs();
  return {DeviceUtil::DeviceInfoPlatform().Locale(),
          {locale.localeIdentifier, locale.preferredLanguageIdentifiers},
          DeviceUtil::InternetConnectionType()};
}

void StoreBugReportDevUI::OnStart() {
  DevUI::AddPage("Bug Report", this, {this, &StoreBugReportDevUI::OnDebugGUIDrawPage}, {}, false, true);
  // Subscribes only if the reporter exists by now; it isn't looked for again later.
  if (Ref<BugReporter> reporter = BugReporter::Instance())
    heard_.To(reporter->OnCreateBugReport, this, &StoreBugReportDevUI::OnCreateBugReport);
}

void StoreBugReportDevUI::OnCreateBugReport(MirelDebug::BugReport& report) {
  if (StoreServices::Get<StoreFacade>())
    report.Add(StoreBugReportKey, StoreBugReport{EnvironmentInfo::Default()});
}

void StoreBugReportDevUI::OnDebugGUIDrawPage(MirelDebug::DevUIPage&) {
  Ref<BugReporter> reporter = BugReporter::Instance();
  const bool isSending = reporter && reporter->IsSendingBugReport();
  // Keeps the old value for the end of the method. Joining it with the new condition means that
  // controls already disabled by the caller stay so.
  const bool enabled = std::exchange(Gui::enabled, Gui::enabled && !isSending);
  Gui::Space(20);
  // The button comes first in the condition so that it is drawn even without a reporter; a click
  // then does nothing.
  if (Gui::Button(isSending ? "Sending bug report..." : "Send bug report", {.width = 250, .height = 80}) &&
      reporter)
    reporter->SendBugReport();
  Gui::enabled = enabled;
}

}  // namespace MirelStore
