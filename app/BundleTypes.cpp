/*
 * Pairs C++ classes with the text names by which content can refer to them, in one function that
 * runs straight through without a branch. Each text is the class's qualified C++ name with dots in
 * place of the double colons, including the inner namespace where there is one. The engine's own
 * types go through AddAllTypes, a separate function, so neither call covers the other's types. A
 * class that code attaches directly, such as DeepLinkService, has no entry here.
 */
#include "app/BundleTypes.h"

#include "app/menu/controls/Positionable.h"
#include "app/menu/controls/ScrollerItem.h"
#include "app/menu/controls/WrappedScroller.h"
#include "app/menu/effects/BannerAnimation.h"
#include "app/menu/effects/EaseCurve.h"
#include "app/menu/effects/EnableOnScreen.h"
#include "app/menu/effects/Fader.h"
#include "app/menu/effects/ImageScaler.h"
#include "app/menu/effects/MeshAudioAnimator.h"
#include "app/menu/effects/PositionableAnimator.h"
#include "app/menu/effects/TouchAreaButton.h"
#include "app/menu/effects/VideoPlayerController.h"
#include "app/menu/library/EligibilityRules.h"
#include "app/menu/library/MenuModule.h"
#include "app/menu/library/MenuModuleLibraryInfo.h"
#include "app/menu/scene/MenuController.h"
#include "app/menu/scene/MenuDevUI.h"
#include "app/menu/scene/MenuSceneController.h"
#include "app/menu/scene/MenuStoreController.h"
#include "app/menu/view/AsyncLoader.h"
#include "app/menu/view/MenuHighlightHelpers.h"
#include "app/menu/view/MenuView.h"
#include "app/menu/view/MenuViewHighlight.h"
#include "app/menu/view/MenuViewIcon.h"
#include "app/menu/widget/CancelButton.h"
#include "app/menu/widget/DownloadProgress.h"
#include "app/menu/widget/MenuModuleButton.h"
#include "app/menu/widget/MenuModuleWidget.h"
#include "app/menu/widget/MenuModuleWidgetController.h"
#include "app/menu/widget/MenuModuleWidgetFadeable.h"
#include "app/menu/widget/MenuModuleWidgetIcon.h"
#include "app/menu/widget/MenuModuleWidgetTransition.h"
#include "app/parentsarea/ContentDownloadListModule.h"
#include "app/parentsarea/EraseSavedProgress.h"
#include "app/scenes/BootstrapSceneController.h"
#include "app/scenes/OnboardingSceneController.h"
#include "app/scenes/TitleSceneController.h"
#include "app/store/ErrorDownloadingView.h"
#include "app/treasurereveal/SplineExplosionController.h"
#include "app/treasurereveal/TreasureChest.h"
#include "app/treasurereveal/TreasureRevealController.h"
#include "app/treasurereveal/TreasureSkinner.h"

using engine::Types;

// To add a class, include the header that declares it and write one entry. The compiler checks the
// class between the angle brackets but not the text beside it, so a misspelt text still builds and
// the class is then known by the wrong name.
void AddBundleTypes() {
  // The pattern for the whole list: VornaletBundle::AsyncLoader becomes
  // "VornaletBundle.AsyncLoader". Renaming a class in C++ does not oblige the text to change, and
  // content that holds the old text depends on it staying the same.
  Types::Add<VornaletBundle::AsyncLoader>("VornaletBundle.AsyncLoader");
  Types::Add<VornaletBundle::BannerAnimation>("VornaletBundle.BannerAnimation");
  Types::Add<VornaletBundle::MeshAudioAnimator>("VornaletBundle.MeshAudioAnimator");
  Types::Add<VornaletBundle::EnableOnScreen>("VornaletBundle.EnableOnScreen");
  Types::Add<VornaletBundle::ImageScaler>("VornaletBundle.ImageScaler");
  Types::Add<VornaletBundle::MenuHighlightAnimatorHelper>("VornaletBundle.MenuHighlightAnimatorHelper");
  Types::Add<VornaletBundle::MenuHighlightDelayedActivator>("VornaletBundle.MenuHighlightDelayedActivator");
  Types::Add<VornaletBundle::MenuModuleWidgetFadeable>("VornaletBundle.MenuModuleWidgetFadeable");
  Types::Add<VornaletBundle::EaseCurve>("VornaletBundle.EaseCurve");
  Types::Add<VornaletBundle::ImageFadeable>("VornaletBundle.ImageFadeable");
  Types::Add<VornaletBundle::Fader>("VornaletBundle.Fader");
  Types::Add<VornaletBundle::CurvePositionable>("VornaletBundle.CurvePositionable");
  Types::Add<VornaletBundle::PositionableAnimator>("VornaletBundle.PositionableAnimator");
  Types::Add<VornaletBundle::TouchAreaButton>("VornaletBundle.TouchAreaButton");
  Types::Add<VornaletBundle::VideoPlayerController>("VornaletBundle.VideoPlayerController");
  // MenuController is also looked up by its type: DeepLinkService searches the world for one when
  // a link arrives while the project is showing, and asks it to bring the named module to the
  // front.
  Types::Add<VornaletBundle::MenuController>("VornaletBundle.MenuController");
  Types::Add<VornaletBundle::MenuSceneController>("VornaletBundle.MenuSceneController");
  Types::Add<VornaletBundle::MenuDevUI>("VornaletBundle.MenuDevUI");
  Types::Add<VornaletBundle::MenuStoreController>("VornaletBundle.MenuStoreController");
  Types::Add<VornaletBundle::ErrorDownloadingView>("VornaletBundle.ErrorDownloadingView");
  // An entry stands for exactly one class, so each kind of eligibility rule has its own line and a
  // further kind needs a further line.
  Types::Add<VornaletBundle::EligibilityRuleGraphInfo>("VornaletBundle.EligibilityRuleGraphInfo");
  Types::Add<VornaletBundle::CompoundEligibilityRule>("VornaletBundle.CompoundEligibilityRule");
  Types::Add<VornaletBundle::InverterEligibilityRule>("VornaletBundle.InverterEligibilityRule");
  Types::Add<VornaletBundle::ConstantEligibilityRule>("VornaletBundle.ConstantEligibilityRule");
  Types::Add<VornaletBundle::DateEligibilityRule>("VornaletBundle.DateEligibilityRule");
  // The int, float and string variants are three separate classes, so content picks between them
  // by name.
  Types::Add<VornaletBundle::IntPlayerPrefEligibilityRule>("VornaletBundle.IntPlayerPrefEligibilityRule");
  Types::Add<VornaletBundle::FloatPlayerPrefEligibilityRule>("VornaletBundle.FloatPlayerPrefEligibilityRule");
  Types::Add<VornaletBundle::StringPlayerPrefEligibilityRule>("VornaletBundle.StringPlayerPrefEligibilityRule");
  Types::Add<VornaletBundle::EnvironmentEligibilityRule>("VornaletBundle.EnvironmentEligibilityRule");
  Types::Add<VornaletBundle::ContentMenuModuleInfo>("VornaletBundle.ContentMenuModuleInfo");
  Types::Add<VornaletBundle::MenuModuleLibraryInfo>("VornaletBundle.MenuModuleLibraryInfo");
  // Its Fields method exposes TargetLocalPosition, m_Strength and m_Damping. The last two belong
  // to a Spring, a plain struct held by value, which is visited as part of its component and needs
  // no entry. IPositionable has none either, since its pure virtual methods keep it from being
  // created.
  Types::Add<VornaletBundle::Positionable>("VornaletBundle.Positionable");
  // Left at its defaults, a Scaleable aims for a scale of 1 by 1 and scales its own object;
  // m_ScaleTransform redirects it to another one.
  Types::Add<VornaletBundle::Scaleable>("VornaletBundle.Scaleable");
  // A ScaleableBouncer steps its Scaleable on every frame, whereas a Scaleable has no frame method
  // and stands still until something calls UpdateScale.
  Types::Add<VornaletBundle::ScaleableBouncer>("VornaletBundle.ScaleableBouncer");
  // The m_Positionable and m_Scaleable fields of a ScrollerItem are both optional: it checks each
  // one before use.
  Types::Add<VornaletBundle::ScrollerItem>("VornaletBundle.ScrollerItem");
  Types::Add<VornaletBundle::WrappedScroller>("VornaletBundle.WrappedScroller");
  Types::Add<VornaletBundle::MenuView>("VornaletBundle.MenuView");
  Types::Add<VornaletBundle::MenuViewHighlight>("VornaletBundle.MenuViewHighlight");
  Types::Add<VornaletBundle::MenuViewIcon>("VornaletBundle.MenuViewIcon");
  Types::Add<VornaletBundle::CancelButton>("VornaletBundle.CancelButton");
  Types::Add<VornaletBundle::DownloadSpinner>("VornaletBundle.DownloadSpinner");
  Types::Add<VornaletBundle::DownloadRadialProgressBar>("VornaletBundle.DownloadRadialProgressBar");
  Types::Add<VornaletBundle::MenuModuleButton>("VornaletBundle.MenuModuleButton");
  Types::Add<VornaletBundle::MenuModuleWidget>("VornaletBundle.MenuModuleWidget");
  Types::Add<VornaletBundle::MenuModuleWidgetController>("VornaletBundle.MenuModuleWidgetController");
  Types::Add<VornaletBundle::MenuModuleWidgetIcon>("VornaletBundle.MenuModuleWidgetIcon");
  Types::Add<VornaletBundle::MenuModuleWidgetTransition>("VornaletBundle.MenuModuleWidgetTransition");
  Types::Add<VornaletBundle::ContentDownloadListModule>("VornaletBundle.ContentDownloadListModule");
  Types::Add<VornaletBundle::EraseSavedProgressButtonDataProvider>("VornaletBundle.EraseSavedProgressButtonDataProvider");
  Types::Add<VornaletBundle::EraseSavedProgressView>("VornaletBundle.EraseSavedProgressView");
  Types::Add<VornaletBundle::ContentDownloadViewElement>("VornaletBundle.ContentDownloadViewElement");
  Types::Add<VornaletBundle::BootstrapSceneController>("VornaletBundle.BootstrapSceneController");
  Types::Add<VornaletBundle::OnboardingSceneController>("VornaletBundle.OnboardingSceneController");
  Types::Add<VornaletBundle::TitleSceneController>("VornaletBundle.TitleSceneController");
  // From here on the classes sit in the inner namespace TreasureReveal, so the texts have three
  // parts. Leaving out the middle part would still compile but give a different name.
  Types::Add<VornaletBundle::TreasureReveal::IntroStateController>("VornaletBundle.TreasureReveal.IntroStateController");
  Types::Add<VornaletBundle::TreasureReveal::WaitingForInputStateController>("VornaletBundle.TreasureReveal.WaitingForInputStateController");
  Types::Add<VornaletBundle::TreasureReveal::LockBreakingStateController>("VornaletBundle.TreasureReveal.LockBreakingStateController");
  Types::Add<VornaletBundle::TreasureReveal::ChestExplodingStateController>("VornaletBundle.TreasureReveal.ChestExplodingStateController");
  Types::Add<VornaletBundle::TreasureReveal::ChestZoomingStateController>("VornaletBundle.TreasureReveal.ChestZoomingStateController");
  Types::Add<VornaletBundle::TreasureReveal::SplineExplosionController>("VornaletBundle.TreasureReveal.SplineExplosionController");
  Types::Add<VornaletBundle::TreasureReveal::TreasureChest>("VornaletBundle.TreasureReveal.TreasureChest");
  Types::Add<VornaletBundle::TreasureReveal::TreasureAnimator>("VornaletBundle.TreasureReveal.TreasureAnimator");
  Types::Add<VornaletBundle::TreasureReveal::TreasureSkinner>("VornaletBundle.TreasureReveal.TreasureSkinner");
  Types::Add<VornaletBundle::TreasureReveal::TreasureSkinning>("VornaletBundle.TreasureReveal.TreasureSkinning");
  Types::Add<VornaletBundle::TreasureReveal::TreasureRevealController>("VornaletBundle.TreasureReveal.TreasureRevealController");
  Types::Add<VornaletBundle::TreasureReveal::TreasureRevealSceneController>("VornaletBundle.TreasureReveal.TreasureRevealSceneController");
}
