/*
 * Compares the look that a configuration element names with the components beside it, and warns of
 * each required provider that none of them supplies. The rules are a table that pairs a look's
 * type with its required and optional provider types. CheckDataNeeds first finds the rows that fit
 * the element's template, then tests the components against their required lists. Optional
 * providers never cause a warning; they are only named in its text.
 */
#include "framework/parents/area/DataNeeds.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/parents/area/DataProviders.h"
#include "framework/parents/area/HomeModules.h"
#include "framework/parents/area/ParentsAreaView.h"
#include "framework/parents/area/otherapps/BundleApps.h"
#include "framework/parents/area/toys/ContentDownloadList.h"
#include "framework/parents/area/toys/ContentTexts.h"

using namespace engine;

namespace MirelParentsArea {

using Providers = std::vector<const Type*>;
template <class... T>
static Providers RequiredDataProviders() {
  return {&TypeOf<T>()...};
}
// Builds its list just as RequiredDataProviders does. What makes a provider optional is the field
// of DataNeeds that the list goes into, so the order within a row matters.
template <class... T>
static Providers OptionalDataProviders() {
  return {&TypeOf<T>()...};
}

// A look has the needs of its base classes, too.
struct DataNeeds {
  const Type& look;
  Providers required, optional;
};
static const std::vector<DataNeeds>& AllNeeds() {
  // Built at the first call and shared from then on. A row whose required list is empty, such as
  // GraphicViewElement's, can't lead to a warning and only records what the look may use.
  static const std::vector<DataNeeds> all = {
      {TypeOf<TabViewElement>(), RequiredDataProviders<DeepLinkDataProvider, IPrimaryTextDataProvider>(), {}},
      {TypeOf<TextViewElement>(),
       {},
       OptionalDataProviders<IPrimaryTextDataProvider, ISecondaryTextDataProvider>()},
      {TypeOf<TextButtonViewElement>(), RequiredDataProviders<IButtonDataProvider>(),
       OptionalDataProviders<MeshGraphicDataProvider, SpriteGraphicDataProvider, PrimaryTextColorDataProvider,
                             ButtonHighlightColorDataProvider, TextUnderlineColorDataProvider>()},
      {TypeOf<GraphicViewElement>(),
       {},
       OptionalDataProviders<MeshGraphicDataProvider, SpriteGraphicDataProvider>()},
      {TypeOf<ToggleViewElement>(),
       RequiredDataProviders<IToggleDataProvider, IPrimaryTextDataProvider>(),
       {}},
      {TypeOf<StringDropdownViewElement>(), RequiredDataProviders<IStringDropdownDataProvider>(),
       OptionalDataProviders<PrimaryTextColorDataProvider, DropdownSelectedTextColorDataProvider>()},
      {TypeOf<BannerViewElement>(),
       RequiredDataProviders<ColorDataProvider, IPrimaryTextDataProvider, ISecondaryTextDataProvider>(),
       OptionalDataProviders<BannerPriorityDataProvider, SecondaryTextColorDataProvider>()},
      {TypeOf<CharacterPopUpModule>(), RequiredDataProviders<CharacterPopUpDataProvider>(), {}},
      {TypeOf<CharacterPopUpViewElement>(),
       {},
       OptionalDataProviders<MeshGraphicDataProvider, SpriteGraphicDataProvider, OffsetDataProvider>()},
      {TypeOf<ContentDownloadListModule>(), RequiredDataProviders<EventSenderProxy>(), {}},
      {TypeOf<ContentFooterAllContentRevealedViewElement>(),
       RequiredDataProviders<IPrimaryTextDataProvider, ISecondaryTextDataProvider,
                             DownloadedContentCountChangedReceiver>(),
       {}},
      {TypeOf<BundleAppListViewElement>(),
       RequiredDataProviders<SpriteGraphicDataProvider, IPrimaryTextDataProvider, ISecondaryTextDataProvider,
                             IBundleAppDownloadStateDataProvider, EventSenderProxy,
                             DownloadedAppStateChangedReceiver>(),
       {}}};
  return all;
}

static std::string NamesOf(const Providers& providers) {
  std::vector<std::string> names;
  for (const Type* provider : providers) names.push_back(ClassName(*provider->info));
  // The word completes the sentence of the warning: TabViewElement has no optional providers, so
  // it "may have nothing".
  return names.empty() ? "nothing" : Join(names, ", ");
}

void CheckDataNeeds(const ConfigElement& element) {
  // Without a template no look is named, so there are no needs to check.
  if (!element.ViewElementTemplate()) return;
  const std::vector<Component*>& parts = element.Owner().Components();
  for (const DataNeeds& needs : AllNeeds()) {
    // The cast also succeeds for a class derived from the row's look, so several rows can fit one
    // template and the search goes on after a match. A provider that two such rows require is
    // reported once for each.
    if (!needs.look.cast(element.ViewElementTemplate().Get())) continue;
    // One component can meet several needs: NavigateToContentButtonDataProvider counts as
    // IButtonDataProvider and as IPrimaryTextDataProvider. A tab that lacks both of its required
    // providers gets two warnings, each with the full lists.
    for (const Type* provider : needs.required)
      if (std::none_of(parts.begin(), parts.end(), [&](Component* part) { return provider->cast(part); }))
        Log::Warning(Format("{0} has no {1}. {2} needs {3}, and may have {4}.", element.Owner().Path(),
                            ClassName(*provider->info), ClassName(*needs.look.info), NamesOf(needs.required),
                            NamesOf(needs.optional)));
  }
}

}  // namespace MirelParentsArea
