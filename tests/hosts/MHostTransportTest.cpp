/*
 * Checks what MHostTransport writes into an MMIDIState from the reports of a host: bar starts are
 * moved to the nearest beat, a jump at standstill isn't taken for playing, and impossible values
 * leave usable ones in place.
 */
#include "hosts/MHostTransport.h"

#include <gtest/gtest.h>

TEST(MHostTransport, PutsBarsOnBeats)
{
    struct Case {
        const char* why;
        int denominator;
        double told, meant;
    };
    // With eighths the beats lie 0.5 quarters apart: 3.26 / 0.5 = 6.52 rounds to 7 and gives 3.5,
    // while 3.2 / 0.5 = 6.4 rounds to 6 and gives 3.
    for (const Case& c : {
             Case{ "quarters", 4, 8.01, 8 },
             Case{ "eighths may begin between quarters", 8, 3.26, 3.5 },
             Case{ "the nearest counts", 8, 3.2, 3 },
             Case{ "halves have no beat below a quarter", 2, 3.6, 4 },
         }) {
        MMIDIState song;
        MHostTransport transport(song);
        transport.SetTimeSignature(6, c.denominator);
        transport.SetBarStart(c.told);
        EXPECT_EQ(song.barStart, c.meant) << c.why;
    }
}

TEST(MHostTransport, DoesNotTakeJumpsForStarts)
{
    MMIDIState song;
    MHostTransport transport(song);
    struct Case {
        const char* why;
        double position;
        bool told, meant;
    };
    // The cases share one transport and build on each other, so their order matters. After the
    // leap from 1 to 10 the host isn't believed until the position moves on to 10.1; the leap to
    // 13.5 then finds it playing already.
    for (const Case& c : {
             Case{ "plays from the start", 0, true, true },
             Case{ "stopped", 1, false, false },
             Case{ "jumped while it stood still", 10, true, false },
             Case{ "plays on from there", 10.1, true, true },
             Case{ "jumped while it played", 13.5, true, true },
         }) {
        transport.SetPosition(c.position);
        transport.SetPlaying(c.told);
        EXPECT_EQ(song.playing, c.meant) << c.why;
    }
}

TEST(MHostTransport, KeepsWhatMakesSenseWhenHostsDoNotKnow)
{
    MMIDIState song;
    MHostTransport transport(song);
    transport.SetTempo(0);
    transport.SetTimeSignature(0, 0);
    // A cycle from 4 to 4 has no length, so it counts as none and its start stays at -1.
    transport.SetCycle(true, 4, 4);
    EXPECT_EQ(song.tempo, 120);
    EXPECT_EQ(song.denominator, 4);
    EXPECT_EQ(song.cycleStart, -1);
}
