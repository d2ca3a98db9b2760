/*
 * Registers the classes of this folder with the engine in a single TYPES block: the two Ombrel
 * resolvers in one call, then the widgets, layout helpers, graphics, animations and content
 * provider classes in another. Each goes in as a template argument, which is why the headers are
 * included above. Parts such as TextElementData or FontSizeToPadding are not listed; they are
 * visited through the Fields() of the component that holds them.
 */
#include "engine/core/Type.h"
#include "framework/parents/spare/CenteredGridLayoutGroup.h"
#include "framework/parents/spare/ContentProviderProductMetadata.h"
#include "framework/parents/spare/DisableScrollOnFormFocus.h"
#include "framework/parents/spare/Graphics.h"
#include "framework/parents/spare/HostInputEventDetector.h"
#include "framework/parents/spare/LayoutBalancers.h"
#include "framework/parents/spare/Media.h"
#include "framework/parents/spare/OmbrelBuildResolver.h"
#include "framework/parents/spare/PageProvider.h"
#include "framework/parents/spare/PortfolioComponents.h"
#include "framework/parents/spare/ProductPromoCanvasUIFollower.h"
#include "framework/parents/spare/SmallWidgets.h"
#include "framework/parents/spare/TextFitting.h"
#include "framework/parents/spare/VideoPlayerPreparationPreview.h"
#include "framework/parents/spare/ViewAnimations.h"

using engine::Types;

// A new component needs its header above and its name in the second list. The compiler reports a
// name whose header is missing, but not a class left out here. Having no Fields() of its own is no
// reason to leave one out: TextSizeFitter and SetMinWidthToPreferredWidth are listed too. Names
// carry their namespace, as the list spans four of them.
TYPES {
  Types::Add<MirelStore::OmbrelGooglePlayResolver, MirelStore::OmbrelIosResolver>();
  Types::Add<
      MirelStore::HostInputEventDetector, MirelCrossAppNavigation::CenteredGridLayoutGroup,
      MirelStore::PortfolioRowLayoutBalancer, MirelStore::PortfolioFixedRowQuantityLayoutBalancer,
      MirelStore::PortfolioGridLayoutBalancer, MirelStore::SerializedPageProviderComponent,
      MirelStore::SerializedSupportedPlatformPageProviderComponent, MirelStore::ToggleObjectForPlatform,
      MirelStore::TextSizeFitter, MirelStore::ViewEqualTextResizerComponent,
      MirelStore::TruncateTextWithEllipsis, MirelStore::TextMinMaxConstraint,
      MirelStore::MatchLayoutElementWidthToTextWidthComponent, MirelStore::SetMinWidthToPreferredWidth,
      MirelStore::AnimateToNormalizedY, MirelStore::AnimateToTopOfKeyboard,
      MirelStore::LocalizedMeshGraphicLoader, MirelStore::LocalizedSpriteGraphicLoader,
      MirelStore::PlatformLocalizedMeshComponent, MirelStore::ProductLineMeshGraphicMultiplexer,
      MirelStore::TriggerableAudioComponent, MirelStore::VideoResizerComponent, MirelStore::CollapsibleHeader,
      MirelStore::PassThroughDragHandler, MirelStore::ScaleResizerComponent,
      MirelStore::SetGraphicColorOnToggleValueChanged, MirelStore::TextSwapToggle,
      MirelStore::FigmaToHostTextfieldComponent, MirelStore::LocalizedFontSize,
      MirelStore::PortfolioImageApplicator, MirelStore::PortfolioInstantiateEligibilityValidator,
      MirelStore::PortfolioMeshFilterApplicator, MirelStore::PortfolioMeshGraphicApplicator,
      MirelStore::PortfolioObjectToggler, MirelStore::DisableScrollOnFormFocus,
      MirelProductPromo::ProductPromoCanvasUIFollower, MirelProductPromo::VideoPlayerPreparationPreview,
      MirelContentProvider::ContentProviderProductMetadata,
      MirelContentProvider::ContentProviderProductMetadataFactory>();
}
