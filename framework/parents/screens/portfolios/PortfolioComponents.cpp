/*
 * Updates the content as a component is enabled, if its flag asks.
 */
#include "framework/parents/screens/portfolios/PortfolioComponents.h"

namespace MirelStore {

void AbstractPortfolioComponent::OnEnable() {
  if (m_UpdateContentOnEnable) UpdateContent();
}

}  // namespace MirelStore
