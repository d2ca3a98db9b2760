#pragma once
// What only some stores offer. Where there is nothing to ask, the log says so.

namespace MirelStoreReview {
class AppStoreReviewRequest {
 public:
  static void RequestReview();  // shows the store's own question over the app
};
}  // namespace MirelStoreReview

namespace MirelSearchAds {
class SearchAdUtil {
 public:
  static void InitializeAppleSearchAd();  // learns which advertisement brought the user here
};
}  // namespace MirelSearchAds
