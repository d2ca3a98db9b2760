#include "engine/core/Type.h"
#include "framework/parents/spare/CenteredGridLayoutGroup.h"
#include "framework/parents/spare/HostInputEventDetector.h"
#include "framework/parents/spare/LayoutBalancers.h"
#include "framework/parents/spare/PageProvider.h"
#include "framework/parents/spare/TextFitting.h"

using engine::Types;

TYPES {
  Types::Add<MirelStore::HostInputEventDetector, MirelCrossAppNavigation::CenteredGridLayoutGroup,
             MirelStore::PortfolioRowLayoutBalancer, MirelStore::PortfolioFixedRowQuantityLayoutBalancer,
             MirelStore::PortfolioGridLayoutBalancer, MirelStore::SerializedPageProviderComponent,
             MirelStore::SerializedSupportedPlatformPageProviderComponent,
             MirelStore::ToggleObjectForPlatform, MirelStore::TextSizeFitter,
             MirelStore::ViewEqualTextResizerComponent, MirelStore::TruncateTextWithEllipsis,
             MirelStore::TextMinMaxConstraint, MirelStore::MatchLayoutElementWidthToTextWidthComponent,
             MirelStore::SetMinWidthToPreferredWidth>();
}
