/*
 * Checks events that call their handlers at once through Send, or later through Post and an
 * MEventProcessor. Receivers write name plus value into a log that belongs to the test, so one
 * list of numbers shows who was called, with what and in which order. A receiver can also carry
 * one action that runs inside its handler, which is how the tests disconnect, destroy, post or
 * throw in the middle of a firing. Posted records wait until ProcessPosted is called.
 */
#include "core/events/MEvent.h"
#include "core/events/MOnNotifyParams.h"

#include <functional>
#include <gmock/gmock.h>
#include <memory>
#include <thread>
#include <utility>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Params {
    MEventProcessor* processor = nullptr;
    int value = 0;
};
using Event = MEvent<Params>;

// Logs each call as name + value: name 10 with value 1 gives 11. The log is held by reference and
// has to outlive the receiver.
struct Receiver : MEventTarget {
    explicit Receiver(std::vector<int>& log, int name = 0)
        : log(log)
        , name(name)
    {
    }
    void OnEvent(const Params& params)
    {
        log.push_back(name + params.value);
        // The action is moved out before it runs, so it may set a new one or fire the event again
        // without repeating itself. It also runs last, after which no member is touched.
        if (const auto now = std::exchange(then, nullptr))
            now();
    }

    std::vector<int>& log;
    int name;
    std::function<void()> then; // done once
};

} // namespace

TEST(MEvent, CallsHandlersInTheOrderOfConnection)
{
    std::vector<int> log;
    Event event;
    Receiver first(log, 10), second(log, 20);
    event.Connect(&first, &Receiver::OnEvent);
    event.Connect(&second, &Receiver::OnEvent);
    // One receiver may be connected twice and is then called twice, at both places in the order.
    event.Connect(&first, &Receiver::OnEvent);
    event.Send({ .value = 1 });
    EXPECT_THAT(log, ElementsAre(11, 21, 11));

    event.Disconnect(&first); // with all its handlers
    event.Send({ .value = 2 });
    EXPECT_THAT(log, ElementsAre(11, 21, 11, 22));
}

TEST(MEvent, ConnectionEndsWithEitherSide)
{
    std::vector<int> log;
    auto event = std::make_unique<Event>();
    auto receiver = std::make_unique<Receiver>(log);
    event->Connect(receiver.get(), &Receiver::OnEvent);
    // The receiver goes first here and the event goes first below. Whichever side dies has to be
    // forgotten by the other, or the survivor would use a dangling pointer.
    receiver.reset();
    event->Send({});
    EXPECT_THAT(log, IsEmpty());

    receiver = std::make_unique<Receiver>(log);
    event->Connect(receiver.get(), &Receiver::OnEvent);
    event.reset();
    receiver.reset(); // must not look for the event
}

TEST(MEvent, HandlersMayChangeEverythingWhileItFires)
{
    std::vector<int> log;
    auto event = std::make_unique<Event>();
    auto first = std::make_unique<Receiver>(log, 1);
    Receiver second(log, 2), third(log, 3), fourth(log, 4);
    event->Connect(first.get(), &Receiver::OnEvent);
    event->Connect(&second, &Receiver::OnEvent);
    event->Connect(&third, &Receiver::OnEvent);

    second.then = [&] { event->Disconnect(&second); };
    event->Send({});
    EXPECT_THAT(log, ElementsAre(1, 2, 3)) << "the next handler misses nothing when one disconnects itself";

    log.clear();
    // This runs after first has logged 1. Destroying first must not upset the position in the
    // handler list, and fourth, appended now, is still reached in the same firing.
    third.then = [&] {
        first.reset();
        event->Connect(&fourth, &Receiver::OnEvent);
    };
    event->Send({});
    EXPECT_THAT(log, ElementsAre(1, 3, 4)) << "one that is connected meanwhile takes part";

    log.clear();
    // The outer firing logs 3, then the inner one logs 13 and destroys the event. Neither may go
    // on to fourth, as the handler list no longer exists.
    third.then = [&] {
        third.then = [&] { event.reset(); };
        event->Send({ .value = 10 }); // the inner firing destroys the event under the outer one
    };
    event->Send({});
    EXPECT_THAT(log, ElementsAre(3, 13));
}

TEST(MEvent, PostedRecordsArriveInTheirOrder)
{
    std::vector<int> log;
    MEventProcessor processor;
    Event a, b, nobodyListens;
    Receiver receiver(log);
    a.Connect(&receiver, &Receiver::OnEvent);
    b.Connect(&receiver, &Receiver::OnEvent);

    EXPECT_FALSE(nobodyListens.Post(processor, {}));
    // Posting works from another thread, and the join fixes this record as the first.
    std::thread([&] { EXPECT_TRUE(a.Post(processor, { .value = 1 })); }).join();
    b.Post(processor, { .value = 2 });
    a.Post(processor, { .value = 3 });
    // Runs while record 1 is being handled. The nested call delivers 2, 3 and the new 4 before it
    // returns, so the 0 comes last and the outer call finds nothing left.
    receiver.then = [&] {
        a.Post(processor, { .value = 4 });
        processor.ProcessPosted(); // as a window opened by a handler does
        log.push_back(0);
    };
    EXPECT_THAT(log, IsEmpty());
    processor.ProcessPosted();
    EXPECT_THAT(log, ElementsAre(1, 2, 3, 4, 0));
}

TEST(MEvent, PostedRecordsGoWithTheirEvent)
{
    std::vector<int> log;
    MEventProcessor processor;
    Receiver receiver(log);
    Event kept;
    kept.Connect(&receiver, &Receiver::OnEvent);
    {
        Event gone;
        gone.Connect(&receiver, &Receiver::OnEvent);
        gone.Post(processor, { .value = 1 });
        kept.Post(processor, { .value = 2 });
        gone.Post(processor, { .value = 3 });
    }
    kept.Post(processor, { .value = 4 });
    // The handler logs 2 before it throws. Its record is already out of the queue, so the second
    // ProcessPosted goes on with 4 instead of repeating 2.
    receiver.then = [&] { throw MException("a handler fails"); };
    EXPECT_THROW(processor.ProcessPosted(), MException);
    processor.ProcessPosted();
    EXPECT_THAT(log, ElementsAre(2, 4)) << "the failed handler's record is gone, the rest stays";

    kept.Post(processor, { .value = 5 });
    kept.ClearQueue();
    processor.ProcessPosted();
    EXPECT_EQ(log.size(), 2u);
}

TEST(MEvent, ChainPassesOnAtOnceOrThroughTheProcessor)
{
    std::vector<int> log;
    MEventProcessor processor;
    Event source, chained;
    Receiver first(log, 10), last(log, 20);
    // Connected before last, so a Send reaches the chained event's handler first.
    chained.ConnectEvent(source);
    source.Connect(&last, &Receiver::OnEvent);
    chained.Connect(&first, &Receiver::OnEvent);

    source.Send({ .value = 1 });
    EXPECT_THAT(log, ElementsAre(11, 21)) << "the chained event comes first";
    // One ProcessPosted delivers both: source's record logs 22 and posts to the chained event,
    // whose record then logs 12.
    source.Post(processor, { .value = 2 });
    processor.ProcessPosted();
    EXPECT_THAT(log, ElementsAre(11, 21, 22, 12)) << "posted again, it comes later";
}

TEST(MEvent, HandlersMayAskForMore)
{
    struct OnlyValue {
        int wanted = 0;
        bool Accept(Params& params) const { return params.value == wanted; }
    };
    std::vector<int> log;
    MEventProcessor processor;
    MEvent<Params, OnlyValue> event;
    Receiver receiver(log);
    event.ConnectHandler({ &receiver, &Receiver::OnEvent, { 5 } });
    // Post reports whether a handler accepts the record, so 4 is refused. Send asks as well, and 6
    // reaches nobody.
    EXPECT_FALSE(event.Post(processor, { .value = 4 }));
    EXPECT_TRUE(event.Post(processor, { .value = 5 }));
    event.Send({ .value = 6 });
    processor.ProcessPosted();
    EXPECT_THAT(log, ElementsAre(5));
}

TEST(MEventProcessor, WakesTheWindowThreadAndIsQuickAtAnyLength)
{
    struct Counter : MEventTarget {
        void Count(const MOnNotifyParams&) { ++count; }
        int count = 0;
    } counter;
    MEventProcessor processor;
    MEvent<MOnNotifyParams> kept, dropped;
    EXPECT_FALSE(kept.HasReceiver());
    kept.Connect(&counter, &Counter::Count);
    dropped.Connect(&counter, &Counter::Count);
    EXPECT_TRUE(kept.HasReceiver());

    int wakeUps = 0;
    kept.Post(processor, {});
    processor.SetWakeUp([&] { ++wakeUps; });
    EXPECT_EQ(wakeUps, 1) << "for what was posted before there were windows";

    // A queue that is searched or moved for each record would need minutes.
    constexpr int many = 100'000;
    // The records of both events alternate, so ClearQueue has to pick every other one out of a
    // long queue. Each post wakes once, which with the first wake-up makes 200001.
    for (int i = 0; i < many; ++i) {
        kept.Post(processor, {});
        dropped.Post(processor, {});
    }
    dropped.ClearQueue();
    processor.ProcessPosted();
    EXPECT_EQ(counter.count, many + 1);
    EXPECT_EQ(wakeUps, 2 * many + 1);
}
