/*
 * Registers the framework's types with engine::Types, each under a text name. The whole work is
 * one function, a flat run of calls without conditions, each pairing a C++ type with its name. The
 * names are written by hand and not derived from the types, so nothing here keeps the two in step.
 * The headers above are needed because every type is named as a template argument.
 */
#include "framework/FrameworkTypes.h"

#include "framework/mirelaudio/AudioAnimation.h"
#include "framework/mirelaudio/AudioManager.h"
#include "framework/mirelaudio/AudioSet.h"
#include "framework/mirelcore/ResourceMap.h"
#include "framework/mirelcore/ResourceReference.h"
#include "framework/mirelcore/SceneMap.h"
#include "framework/mirelcore/SubmoduleMap.h"
#include "framework/mirelcore/assetbundles/CloudContentDeliveryAdaptor.h"
#include "framework/mirelcore/assetbundles/HostedAssetBundleHostProvider.h"
#include "framework/mirelcore/cameras/CameraManager.h"
#include "framework/mirelcore/depth/Layer.h"
#include "framework/mirelcore/downloadregion/DownloadRegionOperation.h"
#include "framework/mirellayout/ArtboardElements.h"
#include "framework/mirellocalization/LocalizationUtil.h"
#include "framework/mirellocalization/LocalizedResourceReference.h"
#include "framework/mirellocalization/LocalizedStringReference.h"
#include "framework/mirelengine/MeshSet.h"
#include "framework/mirelmesh/MarkerAnimation.h"
#include "framework/mirelmesh/MeshAnimation.h"
#include "framework/mirelmesh/MeshAnimator.h"
#include "framework/mirelmesh/MeshAnimatorLayer.h"
#include "framework/mirelmesh/MeshAnimatorMultiplexer.h"
#include "framework/mirelmesh/PosedMeshAnimation.h"
#include "framework/mirelnavigation/CircleWipeTransition.h"
#include "framework/mirelnavigation/LayerRootHelper.h"
#include "framework/mirelnavigation/LoadingIndicator.h"
#include "framework/mirelnavigation/SceneTransition.h"
#include "framework/mirelparentsarea/DataProviders.h"
#include "framework/mirelparentsarea/LanguageDropdownDataProvider.h"
#include "framework/mirelparentsarea/ParentsAreaButtonController.h"
#include "framework/mirelparentsarea/ParentsAreaView.h"
#include "framework/mirelpaths/CurvedPathData.h"
#include "framework/mirelpaths/PathBody.h"
#include "framework/mirelpaths/SplinePathFlattener.h"
#include "framework/mirelphoto/PhotoCamera.h"
#include "framework/mirelphoto/PhotoFlash.h"
#include "framework/mirelplatform/PlatformSettings.h"
#include "framework/mirelplatform/ProductInfo.h"
#include "framework/mirelstorage/TestAndroidStorage.h"
#include "framework/mirelstore/LocalizedTextComponent.h"
#include "framework/mirelstore/ParentalLockView.h"
#include "framework/mirelstore/RootViewController.h"
#include "framework/mireltouch/ColliderTouchArea.h"
#include "framework/mireltouch/FitTouchAreaToRectTransform.h"
#include "framework/mireltouch/LayerRankedTouchPriority.h"
#include "framework/mireltouch/TouchArea.h"
#include "framework/mirelui/LayoutGroupAnimationBehaviour.h"
#include "framework/mirelui/MeshGraphic.h"
#include "framework/mirelui/MinimumPaddingContentScalar.h"
#include "framework/mirelui/SafeAreaCanvasResizer.h"
#include "framework/mirelui/ShapeGraphic.h"
#include "framework/mireluicarousel/Carousel.h"
#include "framework/mirelutils/DepthGroup.h"
#include "framework/mirelutils/GameObjectPool.h"
#include "framework/mirelutils/Gradient.h"
#include "framework/mirelutils/ScaleBehaviours.h"
#include "framework/mirelutils/ShakeDetector.h"
#include "framework/mirelutils/SkyGradient.h"
#include "framework/vornaletapp/content/ContentInfo.h"
#include "framework/vornaletapp/content/EngineSettings.h"
#include "framework/vornaletapp/content/ScopedAssetMap.h"
#include "framework/vornaletapp/modulescenes/NotDisablePreviousSceneTransition.h"
#include "framework/vornaletapp/modulescenes/SceneDirectors.h"
#include "framework/vornaletapp/modulescenes/ScreenScalers.h"
#include "framework/vornaletapp/project/BackButtonController.h"
#include "framework/vornaletapp/project/LoadingSpinner.h"
#include "framework/vornaletapp/project/NavigateToSceneControllers.h"
#include "framework/vornaletapp/project/ProjectInfo.h"
#include "framework/vornaletapp/scenes/IntroSceneController.h"
#include "framework/vornaletapp/scenes/TitleSceneController.h"
#include "framework/vornaletapp/ui/UIButton.h"
#include "framework/vornalocale/LocalizeUIText.h"

using engine::Types;

// A new type needs its header above and one line here. The name is mostly the C++ name with dots
// for the double colons: MirelCore::ResourceMap becomes MirelCore.ResourceMap. Renaming a class
// changes just the left side; the text stays until it is edited, and a slip in it still compiles.
// No name occurs twice in the list, which is worth keeping when lines are copied.
void AddFrameworkTypes() {
  Types::Add<MirelAudio::AudioAnimation>("MirelAudio.AudioAnimation");
  Types::Add<MirelAudio::AudioManagerSettings>("MirelAudio.AudioManagerSettings");
  // An element and its collection are separate C++ types, so each has its own call. Adding one
  // doesn't mention the other.
  Types::Add<MirelAudio::AudioSetElement>("MirelAudio.AudioSetElement");
  Types::Add<MirelAudio::AudioSetElementCollection>("MirelAudio.AudioSetElementCollection");
  Types::Add<MirelAudio::AudioSet>("MirelAudio.AudioSet");
  Types::Add<MirelCore::ResourceMap>("MirelCore.ResourceMap");
  Types::Add<MirelCore::ResourceReference>("MirelCore.ResourceReference");
  Types::Add<MirelCore::SceneMap>("MirelCore.SceneMap");
  Types::Add<MirelCore::SubmoduleMap>("MirelCore.SubmoduleMap");
  // The header lies in a folder called depth, but neither the namespace nor the name has such a
  // part. Folders are no guide to the names in this list.
  Types::Add<MirelCore::Layer>("MirelCore.Layer");
  // Here the name doesn't mirror the C++ side: AssetBundles is in the text but not in the
  // namespace. The same goes for the next line. Building these names from the C++ ones would lose
  // that part.
  Types::Add<MirelCore::CloudContentDeliveryOptions>("MirelCore.AssetBundles.CloudContentDeliveryOptions");
  Types::Add<MirelCore::HostedAssetBundlePrefs_Generated>("MirelCore.AssetBundles.HostedAssetBundlePrefs_Generated");
  // In contrast to the two before it, this one has its middle part, DownloadRegion, as a real
  // namespace in C++, too.
  Types::Add<MirelCore::DownloadRegion::IpApiPrefs_Generated>("MirelCore.DownloadRegion.IpApiPrefs_Generated");
  // The three trackers differ in one word in the middle of a long name, on both sides. When one
  // line is changed, check that type and text still speak of the same one.
  Types::Add<MirelCore::ScriptableRenderPipelineBaseCameraTracker>("MirelCore.ScriptableRenderPipelineBaseCameraTracker");
  Types::Add<MirelCore::ScriptableRenderPipelineOverlayCameraTracker>(
      "MirelCore.ScriptableRenderPipelineOverlayCameraTracker");
  Types::Add<MirelCore::ScriptableRenderPipelineIgnoreCameraTracker>("MirelCore.ScriptableRenderPipelineIgnoreCameraTracker");
  Types::Add<MirelEngine::MeshAsset>("MirelEngine.MeshAsset");
  Types::Add<MirelEngine::MeshAudioAsset>("MirelEngine.MeshAudioAsset");
  Types::Add<MirelEngine::MeshAnimationAsset>("MirelEngine.MeshAnimationAsset");
  // There is a second MeshAnimator below, in MirelMesh. They are two types, and just the first
  // part of the name tells them apart, so it can't be shortened to the last part.
  Types::Add<MirelEngine::MeshAnimator>("MirelEngine.MeshAnimator");
  Types::Add<MirelEngine::MeshSet>("MirelEngine.MeshSet");
  Types::Add<MirelLayout::Artboard>("MirelLayout.Artboard");
  Types::Add<MirelLayout::Align>("MirelLayout.Align");
  Types::Add<MirelLayout::Anchor>("MirelLayout.Anchor");
  Types::Add<MirelLayout::Scale>("MirelLayout.Scale");
  Types::Add<MirelLayout::SizeInPoints>("MirelLayout.SizeInPoints");
  Types::Add<MirelLocalization::LocalizationSettings>("MirelLocalization.LocalizationSettings");
  // These references are distinct types with a name each, and there is no shared entry for them as
  // a family. Another kind of reference would need its own line.
  Types::Add<MirelLocalization::LocalizedAudioClipReference>("MirelLocalization.LocalizedAudioClipReference");
  Types::Add<MirelLocalization::LocalizedMeshReference>("MirelLocalization.LocalizedMeshReference");
  Types::Add<MirelLocalization::LocalizedPrefabReference>("MirelLocalization.LocalizedPrefabReference");
  Types::Add<MirelLocalization::LocalizedSpriteReference>("MirelLocalization.LocalizedSpriteReference");
  Types::Add<MirelLocalization::LocalizedResourceReference>("MirelLocalization.LocalizedResourceReference");
  Types::Add<MirelLocalization::LocalizedStringReference>("MirelLocalization.LocalizedStringReference");
  Types::Add<MirelLocalization::LocalizedStringDefinition>("MirelLocalization.LocalizedStringDefinition");
  Types::Add<MirelMesh::MarkerAnimation>("MirelMesh.MarkerAnimation");
  Types::Add<MirelMesh::MeshAnimation>("MirelMesh.MeshAnimation");
  Types::Add<MirelMesh::MeshAnimationCollection>("MirelMesh.MeshAnimationCollection");
  Types::Add<MirelMesh::MeshAnimationSource>("MirelMesh.MeshAnimationSource");
  // In spite of its first word this belongs to MirelMesh and not to MirelLocalization, in the C++
  // type as well as in the name.
  Types::Add<MirelMesh::LocalizedMeshAnimationSource>("MirelMesh.LocalizedMeshAnimationSource");
  Types::Add<MirelMesh::MeshAnimatorObserver>("MirelMesh.MeshAnimatorObserver");
  // The counterpart of MirelEngine.MeshAnimator above. If the two texts were swapped, each name
  // would stand for the other's type, and the text alone wouldn't make the compiler object.
  Types::Add<MirelMesh::MeshAnimator>("MirelMesh.MeshAnimator");
  Types::Add<MirelMesh::MeshAnimatorLayer>("MirelMesh.MeshAnimatorLayer");
  Types::Add<MirelMesh::MeshAnimatorCanvasLayer>("MirelMesh.MeshAnimatorCanvasLayer");
  Types::Add<MirelMesh::MeshAnimatorMultiplexer>("MirelMesh.MeshAnimatorMultiplexer");
  Types::Add<MirelMesh::MeshAnimatorPool>("MirelMesh.MeshAnimatorPool");
  Types::Add<MirelMesh::PosedMeshAnimation>("MirelMesh.PosedMeshAnimation");
  Types::Add<MirelNavigation::CircleWipeTransition>("MirelNavigation.CircleWipeTransition");
  Types::Add<MirelNavigation::EmptyLoadProgressIndicator>("MirelNavigation.EmptyLoadProgressIndicator");
  Types::Add<MirelNavigation::EmptyTransition>("MirelNavigation.EmptyTransition");
  Types::Add<MirelNavigation::FadeTransition>("MirelNavigation.FadeTransition");
  Types::Add<MirelNavigation::LayerRootHelper>("MirelNavigation.LayerRootHelper");
  Types::Add<MirelParentsArea::BooleanPlayerPrefToggleDataProvider>("MirelParentsArea.BooleanPlayerPrefToggleDataProvider");
  Types::Add<MirelParentsArea::ConfigElement>("MirelParentsArea.ConfigElement");
  Types::Add<MirelParentsArea::DeepLinkDataProvider>("MirelParentsArea.DeepLinkDataProvider");
  Types::Add<MirelParentsArea::HeaderButtonViewElement>("MirelParentsArea.HeaderButtonViewElement");
  Types::Add<MirelParentsArea::LanguageDropdownDataProvider>("MirelParentsArea.LanguageDropdownDataProvider");
  Types::Add<MirelParentsArea::NavigateToContentButtonDataProvider>("MirelParentsArea.NavigateToContentButtonDataProvider");
  Types::Add<MirelParentsArea::ParentsAreaButtonController>("MirelParentsArea.ParentsAreaButtonController");
  Types::Add<MirelParentsArea::ParentsAreaConfig>("MirelParentsArea.ParentsAreaConfig");
  Types::Add<MirelParentsArea::ParentsAreaView>("MirelParentsArea.ParentsAreaView");
  Types::Add<MirelParentsArea::PrimaryTextDataProvider>("MirelParentsArea.PrimaryTextDataProvider");
  Types::Add<MirelParentsArea::SettingsFooterTextDataProvider>("MirelParentsArea.SettingsFooterTextDataProvider");
  Types::Add<MirelParentsArea::StringDropdownViewElement>("MirelParentsArea.StringDropdownViewElement");
  Types::Add<MirelParentsArea::TabViewElement>("MirelParentsArea.TabViewElement");
  Types::Add<MirelParentsArea::TextButtonViewElement>("MirelParentsArea.TextButtonViewElement");
  Types::Add<MirelParentsArea::TextViewElement>("MirelParentsArea.TextViewElement");
  Types::Add<MirelParentsArea::ToggleViewElement>("MirelParentsArea.ToggleViewElement");
  // Several names here begin with others: PathData, Path, PathBody and PathBodyTangent. They have
  // to be compared as a whole, since a match on the beginning would confuse them.
  Types::Add<MirelPaths::PathData>("MirelPaths.PathData");
  Types::Add<MirelPaths::CurvedPathData>("MirelPaths.CurvedPathData");
  Types::Add<MirelPaths::Path>("MirelPaths.Path");
  Types::Add<MirelPaths::PathBody>("MirelPaths.PathBody");
  Types::Add<MirelPaths::PathBodyTangent>("MirelPaths.PathBodyTangent");
  Types::Add<MirelPaths::SplinePathFlattener>("MirelPaths.SplinePathFlattener");
  Types::Add<MirelPhoto::PhotoCamera>("MirelPhoto.PhotoCamera");
  Types::Add<MirelPhoto::PhotoFlash>("MirelPhoto.PhotoFlash");
  Types::Add<MirelPlatform::PlatformVariant>("MirelPlatform.PlatformVariant");
  Types::Add<MirelPlatform::PlatformVariantManager>("MirelPlatform.PlatformVariantManager");
  Types::Add<MirelPlatform::PlatformSettingsPrefab>("MirelPlatform.PlatformSettingsPrefab");
  Types::Add<MirelPlatform::PlatformSettingsMultiplexer>("MirelPlatform.PlatformSettingsMultiplexer");
  Types::Add<MirelPlatform::PlexaConnectOptions>("MirelPlatform.PlexaConnectOptions");
  Types::Add<MirelPlatform::ProductInfo>("MirelPlatform.ProductInfo");
  Types::Add<MirelPlatform::AndroidProductInfo>("MirelPlatform.AndroidProductInfo");
  Types::Add<MirelPlatform::GooglePlayProductInfo>("MirelPlatform.GooglePlayProductInfo");
  // MirelStore and MirelStorage are two namespaces with similar names; the single Storage type
  // follows the four of Store.
  Types::Add<MirelStore::BackgroundView>("MirelStore.BackgroundView");
  Types::Add<MirelStore::LocalizedTextComponent>("MirelStore.LocalizedTextComponent");
  Types::Add<MirelStore::ParentalLockView>("MirelStore.ParentalLockView");
  Types::Add<MirelStore::RootViewController>("MirelStore.RootViewController");
  Types::Add<MirelStorage::TestAndroidStorage>("MirelStorage.TestAndroidStorage");
  Types::Add<MirelTouch::ColliderTouchArea>("MirelTouch.ColliderTouchArea");
  // This type is in MirelTouch, although its name speaks of a mesh; the namespace decides the
  // first part.
  Types::Add<MirelTouch::MeshTouchArea>("MirelTouch.MeshTouchArea");
  Types::Add<MirelTouch::FitTouchAreaToRectTransform>("MirelTouch.FitTouchAreaToRectTransform");
  Types::Add<MirelTouch::LayerRankedTouchPriority>("MirelTouch.LayerRankedTouchPriority");
  Types::Add<MirelTouch::TouchArea>("MirelTouch.TouchArea");
  Types::Add<MirelTouch::TouchAreaObserver>("MirelTouch.TouchAreaObserver");
  Types::Add<MirelUI::MeshGraphic>("MirelUI.MeshGraphic");
  // The graphics and the outlines come in the same three shapes, and all six are types of their
  // own. A further shape would need a line for each of the two that it has.
  Types::Add<MirelUI::EllipseGraphic>("MirelUI.EllipseGraphic");
  Types::Add<MirelUI::CapsuleGraphic>("MirelUI.CapsuleGraphic");
  Types::Add<MirelUI::RectangleGraphic>("MirelUI.RectangleGraphic");
  Types::Add<MirelUI::EllipseOutline>("MirelUI.EllipseOutline");
  Types::Add<MirelUI::CapsuleOutline>("MirelUI.CapsuleOutline");
  Types::Add<MirelUI::RectangleOutline>("MirelUI.RectangleOutline");
  Types::Add<MirelUI::SafeAreaCanvasResizer>("MirelUI.SafeAreaCanvasResizer");
  Types::Add<MirelUI::MinimumPaddingContentScalar>("MirelUI.MinimumPaddingContentScalar");
  Types::Add<MirelUI::LayoutGroupAnimationBehaviour>("MirelUI.LayoutGroupAnimationBehaviour");
  Types::Add<MirelUICarousel::CarouselCard>("MirelUICarousel.CarouselCard");
  Types::Add<MirelUICarousel::CarouselSettings>("MirelUICarousel.CarouselSettings");
  Types::Add<MirelUICarousel::CarouselHorizontal>("MirelUICarousel.CarouselHorizontal");
  Types::Add<MirelUICarousel::CarouselVertical>("MirelUICarousel.CarouselVertical");
  Types::Add<MirelUtils::BounceScaleBehaviour>("MirelUtils.BounceScaleBehaviour");
  Types::Add<MirelUtils::PulseScaleBehaviour>("MirelUtils.PulseScaleBehaviour");
  Types::Add<MirelUtils::JiggleRotationBehaviour>("MirelUtils.JiggleRotationBehaviour");
  Types::Add<MirelUtils::DepthGroup>("MirelUtils.DepthGroup");
  Types::Add<MirelUtils::DepthGroupElement>("MirelUtils.DepthGroupElement");
  Types::Add<MirelUtils::GameObjectPool>("MirelUtils.GameObjectPool");
  Types::Add<MirelUtils::SimplePooledObject>("MirelUtils.SimplePooledObject");
  // Both sides name the namespace, which keeps this Gradient apart from any other type of that
  // short name.
  Types::Add<MirelUtils::Gradient>("MirelUtils.Gradient");
  Types::Add<MirelUtils::SkyGradient>("MirelUtils.SkyGradient");
  Types::Add<MirelUtils::ShakeDetector>("MirelUtils.ShakeDetector");
  // The one type of the namespace Vorna. The name follows the namespace and not the folder, which
  // is called vornalocale, and it isn't part of VornaletApp below.
  Types::Add<Vorna::LocalizeUIText>("Vorna.LocalizeUIText");
  Types::Add<VornaletApp::IntroSceneController>("VornaletApp.IntroSceneController");
  Types::Add<VornaletApp::SimpleFlowSceneController>("VornaletApp.SimpleFlowSceneController");
  Types::Add<VornaletApp::TitleSceneController>("VornaletApp.TitleSceneController");
  Types::Add<VornaletApp::TitleSceneTouchAreaObserver>("VornaletApp.TitleSceneTouchAreaObserver");
  Types::Add<VornaletApp::ContentLibrary>("VornaletApp.ContentLibrary");
  Types::Add<VornaletApp::DynamicsManager>("VornaletApp.DynamicsManager");
  Types::Add<VornaletApp::Physics2DSettings>("VornaletApp.Physics2DSettings");
  Types::Add<VornaletApp::TimeManager>("VornaletApp.TimeManager");
  Types::Add<VornaletApp::TagManager>("VornaletApp.TagManager");
  Types::Add<VornaletApp::ScopedAssetMap>("VornaletApp.ScopedAssetMap");
  Types::Add<VornaletApp::BackButtonController>("VornaletApp.BackButtonController");
  Types::Add<VornaletApp::LoadingSpinner>("VornaletApp.LoadingSpinner");
  // The three controllers differ by their target alone: Content, Project and Error.
  Types::Add<VornaletApp::NavigateToContentSceneController>("VornaletApp.NavigateToContentSceneController");
  Types::Add<VornaletApp::NavigateToProjectSceneController>("VornaletApp.NavigateToProjectSceneController");
  Types::Add<VornaletApp::NavigateToErrorSceneController>("VornaletApp.NavigateToErrorSceneController");
  Types::Add<VornaletApp::ProjectInfo>("VornaletApp.ProjectInfo");
  Types::Add<VornaletApp::BundleProjectOptions>("VornaletApp.BundleProjectOptions");
  Types::Add<VornaletApp::StandaloneProjectOptions>("VornaletApp.StandaloneProjectOptions");
  Types::Add<VornaletApp::UIButton>("VornaletApp.UIButton");
  Types::Add<VornaletApp::UIManager>("VornaletApp.UIManager");
  Types::Add<VornaletApp::ReplacementReference>("VornaletApp.ReplacementReference");
  // From here on the types are in no namespace, so their names have no dot. Code that splits a
  // name at its last dot has to cope with these. The headers of some lie in folders of
  // vornaletapp, yet a VornaletApp in front would make a different name.
  Types::Add<AutoScalePanel>("AutoScalePanel");
  Types::Add<AndroidWidgetStretch>("AndroidWidgetStretch");
  Types::Add<NotDisablePreviousSceneTransition>("NotDisablePreviousSceneTransition");
  Types::Add<SceneDirector>("SceneDirector");
  Types::Add<LabSceneDirector>("LabSceneDirector");
}
