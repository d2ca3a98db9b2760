/*
 * Both requests just write a line to the log; they return nothing and keep no state.
 */
#include "framework/device/otherapps/StoreRequests.h"

#include "engine/core/Log.h"

void MirelStoreReview::AppStoreReviewRequest::RequestReview() {
  engine::Log::Info("[Store Review] Request Review - Mock Platform");
}

void MirelSearchAds::SearchAdUtil::InitializeAppleSearchAd() {
  engine::Log::Info("[Search Ads] Initialize - Mock Platform");
}
