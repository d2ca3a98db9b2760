// What the parts of the ride tell each other.
#include <gtest/gtest.h>

#include <string>

#include "modules/Tracklet/game/Messenger.h"

using namespace Tracklet;

namespace {

struct Listener {
  std::string heard;
  void Plain() { heard += "."; }
  void Speed(float speed) { heard += std::to_string(static_cast<int>(speed * 10)); }
  // It changes the list while a post is still going through it: one listener is taken out and one
  // more of itself is added.
  void Leaves(float) {
    heard += "bye ";
    Messenger<float>::removeListener(MessageType::StopAtTime, {this, &Listener::Speed});
    Messenger<float>::addListener(MessageType::StopAtTime, {this, &Listener::Leaves});
  }
};

struct MessengerTest : testing::Test {
  // The listeners are kept outside the fixture and point to `a` and `b`, which end with each test.
  void TearDown() override { MessengerInternal::Clear(); }
  Listener a, b;
};

// Speed writes tenths, so 0.5 heard twice is "55". One removal takes away one of the two entries,
// removing `b`, who was never added, changes nothing, and 0.3 then adds a single "3".
TEST_F(MessengerTest, CallsInOrderOfAddingAndAsOftenAsAdded) {
  using Bus = Messenger<float>;
  Bus::addListener(MessageType::StopAtTime, {&a, &Listener::Speed});
  Bus::addListener(MessageType::StopAtTime, {&a, &Listener::Speed});
  Bus::postMessage(MessageType::StopAtTime, 0.5f);
  EXPECT_EQ(a.heard, "55");
  Bus::removeListener(MessageType::StopAtTime, {&a, &Listener::Speed});
  Bus::removeListener(MessageType::StopAtTime, {&b, &Listener::Speed});
  Bus::postMessage(MessageType::StopAtTime, 0.3f);
  EXPECT_EQ(a.heard, "553");
}

// While a float listener is there, adding one without a value throws, but posting without a value
// just reaches nobody. Once the last listener is gone, the other form may be used.
TEST_F(MessengerTest, TheFirstListenerDecidesTheForm) {
  Messenger<float>::addListener(MessageType::StopAtTime, {&a, &Listener::Speed});
  EXPECT_THROW(Messenger<>::addListener(MessageType::StopAtTime, {&b, &Listener::Plain}), std::bad_cast);
  Messenger<>::postMessage(MessageType::StopAtTime);
  Messenger<float>::postMessage(MessageType::StopAtTime, 0.1f);
  EXPECT_EQ(a.heard + "|" + b.heard, "1|");
  Messenger<float>::removeListener(MessageType::StopAtTime, {&a, &Listener::Speed});
  EXPECT_FALSE(MessengerInternal::HasListeners(MessageType::StopAtTime));
  Messenger<>::addListener(MessageType::StopAtTime, {&b, &Listener::Plain});
  Messenger<>::postMessage(MessageType::StopAtTime);
  EXPECT_EQ(b.heard, ".");
}

// In the first post Speed is still called after its removal, hence the 7, and the added Leaves is
// not. The second post finds two Leaves and no Speed.
TEST_F(MessengerTest, APostReachesThoseWhoWereThereWhenItBegan) {
  Messenger<float>::addListener(MessageType::StopAtTime, {&a, &Listener::Leaves});
  Messenger<float>::addListener(MessageType::StopAtTime, {&a, &Listener::Speed});
  Messenger<float>::postMessage(MessageType::StopAtTime, 0.7f);
  EXPECT_EQ(a.heard, "bye 7");
  Messenger<float>::postMessage(MessageType::StopAtTime, 0.7f);
  EXPECT_EQ(a.heard, "bye 7bye bye ");
}

}  // namespace
