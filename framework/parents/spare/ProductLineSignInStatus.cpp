/*
 * Asks the account server whether a product line has been signed in to, and turns the reply into
 * one of three states. Describe builds the request and ReadReply sets m_Status from the answer.
 * The mock sets the same field through its presets, so callers read either one through the common
 * base.
 */
#include "framework/parents/spare/ProductLineSignInStatus.h"

#include "framework/base/values/HttpUtility.h"
#include "framework/base/values/JsonConvert.h"

namespace MirelStore {

using Status = ProductLineSignInStatus;

struct SignInStatusReply {
  bool has_logged_in = false;
  void Fields(engine::FieldVisitor& f) { f("has_logged_in", has_logged_in); }
};

AccountOperation::Call ProductLineSignInStatusOperation::Describe() const {
  // The product line is encoded because it stands in a query, where an & would otherwise begin
  // another parameter.
  return {"GET",
          "/account/loggedin?productLine=" + MirelUtils::HttpUtility::UrlEncode(m_ProductLine),
          AuthorizationType::Bearer,
          {},
          {}};
}
void ProductLineSignInStatusOperation::ReadReply(const std::string& text) try {
  const auto reply = MirelUtils::JsonConvert::DeserializeObject<SignInStatusReply>(text);
  m_Status = reply.has_logged_in ? Status::HasSignedIn : Status::HasNeverSignedIn;
} catch (const std::exception&) {
  // A reply that can't be parsed ends as Unknown and not as an error, so the exception goes no
  // further.
  m_Status = Status::Unknown;
}

// The status is a template argument, so the lambda needs no capture and each preset can point to a
// plain function.
template <Status kStatus>
MockProductLineSignInStatusOperation::Result MockProductLineSignInStatusOperation::Ending() {
  return EndLater(AccountOperationError::None,
                  [](MockProductLineSignInStatusOperation& mock) { mock.m_Status = kStatus; });
}
std::span<const Preset<MockProductLineSignInStatusOperation>>
MockProductLineSignInStatusOperation::Presets() {
  static constexpr Preset<MockProductLineSignInStatusOperation> presets[] = {
      {"UnknownPreset", "Unknown", &Ending<Status::Unknown>, true},
      {"HasNeverSignedInPreset", "HasNeverSignedIn", &Ending<Status::HasNeverSignedIn>},
      {"HasSignedInPreset", "HasSignedIn", &Ending<Status::HasSignedIn>}};
  return presets;
}

}  // namespace MirelStore
