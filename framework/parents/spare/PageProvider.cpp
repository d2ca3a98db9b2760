/*
 * Picks the pages of a carousel that suit the active platform and are eligible, in the order of
 * the template's list. GetPages filters at its first call and returns the same list from then on,
 * so later changes to a page don't show.
 */
#include "framework/parents/spare/PageProvider.h"

#include <algorithm>

#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/pictures/carousel/CarouselCard.h"

using namespace engine;

namespace MirelStore {

bool ToggleObjectForPlatform::IsPlatformSupported(MirelPlatform::Platform platform) const {
  return std::ranges::find(m_Platforms, platform) != m_Platforms.end();
}

bool SerializedSupportedPlatformPageProviderComponent::IsPageSupported(const SceneObject& page) {
  Ref<ToggleObjectForPlatform> filter = page.Get<ToggleObjectForPlatform>();
  // A page without a filter suits every platform; one whose filter has an empty list suits none.
  if (filter && !filter->IsPlatformSupported(MirelPlatform::PlatformUtil::ActivePlatform)) return false;
  for (Component* component : page.Components())
    if (auto* eligibility = dynamic_cast<MirelUICarousel::ICarouselCardEligibility*>(component))
      return eligibility->IsEligible();
  return true;
}

const IPageProvider::Pages& SerializedSupportedPlatformPageProviderComponent::GetPages() {
  if (m_SupportedPages) return *m_SupportedPages;
  // Set before the search, so that even an empty result counts as found.
  m_SupportedPages.emplace();
  for (const Ref<SceneObject>& page : m_Pages)
    if (page && IsPageSupported(*page)) m_SupportedPages->push_back(page);
  return *m_SupportedPages;
}

}  // namespace MirelStore
