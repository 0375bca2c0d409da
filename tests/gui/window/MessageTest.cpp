#include "tests/gui/window/MProbe.h"
#include "tests/support/gui/MEventSpy.h"
#include "tests/support/gui/MWindowTest.h"

#include <thread>

namespace {

struct Numbered {
    MEventProcessor* processor = nullptr;
    int number = 0;
};

class Message : public MWindowTest {
protected:
    Message() { Open(window); }

    MWindow window;
    MProbe& probe = window.AddClient<MProbe>();
    MEvent<Numbered> a, b;
};

TEST_F(Message, PostsKeepTheirOrderThroughAModalLoop)
{
    std::string order;
    MWindow dialog;
    MEventSpy<Numbered> fromA(a, [&] {
        order += "A" + std::to_string(fromA.received.back().number);
        if (fromA.Count() > 1)
            return;
        a.Post({ .number = 3 });
        dialog.ShowModal(&window);
    });
    MEventSpy fromB(b, [&] { order += "B1"; });
    InModalLoop([&] {
        order += " in the loop";
        dialog.Close(MModalValue::OK);
    });

    a.Post({ .number = 1 });
    b.Post({ .number = 1 });
    a.Post({ .number = 2 });
    Settle();
    EXPECT_EQ(order, "A1B1A2A3 in the loop");
}

TEST_F(Message, NothingIsLostBetweenAWorkersPostsAndClicks)
{
    MEventSpy posts(a);
    MEventSpy clicks(probe.onClick);
    std::thread worker([&] {
        for (int i = 0; i < 10'000; ++i)
            a.Post({ .number = i });
    });
    for (int i = 0; i < 1'000; ++i)
        Click(probe);
    worker.join();
    Settle(); // delivers only what has woken it

    EXPECT_EQ(clicks.Count(), 1'000);
    ASSERT_EQ(posts.Count(), 10'000);
    EXPECT_TRUE(std::ranges::is_sorted(posts.received, {}, &Numbered::number));
}

TEST_F(Message, AWorkerWakesAModalLoop)
{
    MWindow dialog;
    MEventSpy done(a, [&] { dialog.Close(MModalValue::OK); });
    std::jthread worker;
    GetSystem().patience = 60'000;
    InModalLoop([&] { worker = std::jthread([&] { a.Post({}); }); });
    EXPECT_EQ(dialog.ShowModal(&window), MModalValue::OK);
}

TEST_F(Message, PostsWaitForTheEndOfTheOutermostMessage)
{
    MEventSpy failing(b, [] { throw MException("No."); });
    MEventSpy posts(a);
    probe.handler = [&](const MSystemEvent& event) {
        if (event.type == MSystemEvent::LeftDown) {
            b.Post({});
            a.Post({});
            window.SetSize({ 200, 200 });
            window.UpdateWindowNow();
            EXPECT_EQ(posts.Count(), 0);
        }
        return false;
    };
    GetSystem().OnMouse(&window, { .type = MSystemEvent::LeftDown, .position = probe.ToWindow({ 5, 5 }) });
    EXPECT_EQ(posts.Count(), 1) << "even behind a handler that fails";
}

TEST_F(Message, WhatIsInUseIsDeletedWhenAllLoopsAndHandlersHaveReturned)
{
    auto owned = std::make_unique<MWindow>();
    const MControlRef dialog = owned.get();
    MEventSpy click(probe.onClick, [&] {
        dialog->ShowModal(&window);
        EXPECT_TRUE(dialog);
    });
    InModalLoop([&] {
        GetSystem().DeleteAfterMessage(std::move(owned));
        Press(MKey::Escape);
    });
    Click(probe);
    EXPECT_FALSE(dialog);
}

TEST_F(Message, TimersEndWithTheirControl)
{
    probe.SetTimer(30);
    Wait(100);
    EXPECT_EQ(probe.ticks, 3);
    probe.StopTimer();
    GetSystem().OnTimer(&probe);
    Wait(100);
    EXPECT_EQ(probe.ticks, 3);

    const MControlRef gone = &probe;
    probe.SetTimer(30);
    delete &probe;
    GetSystem().OnTimer(gone);
    GetSystem().OnTimer(MControlRef::FromId(0xDEADBEEF));
    Wait(100);
}

TEST_F(Message, LongWorkGetsControlBackFromEndlessPainting)
{
    MEventSpy again(probe.onPainted, [&] { probe.Invalidate(); });
    probe.Invalidate();
    EXPECT_EQ(GetSystem().ProcessMessages(), 11);
}

TEST_F(Message, PostsComeBeforeInputThatBeforeOnePaintAndThatBeforeTimers)
{
    struct Clock : MControl {
        using MControl::MControl;
        void OnTimer() override { tick(); }
        std::function<void()> tick;
    };
    std::string order;
    MEventSpy posts(a, [&] { order += "post "; });
    MEventSpy paints(window.onPainted, [&] { order += "paint "; });
    probe.handler = [&](const MSystemEvent&) {
        order += "key ";
        probe.Invalidate();
        return true;
    };
    // The two timers are due at once, and the first one queues the rest behind the second.
    Clock &first = window.Add<Clock>(), &second = window.Add<Clock>();
    first.tick = [&] {
        probe.Invalidate();
        GetSystem().QueueKey(MSystemEvent::KeyDown, MKey('A'));
        a.Post({});
    };
    second.tick = [&] { order += "timer"; };
    first.SetTimer(10);
    second.SetTimer(10);
    Wait(10);
    EXPECT_EQ(order, "post key paint timer");
}

} // namespace
