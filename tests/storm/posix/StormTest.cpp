/*
 * Sends a random user through the editors three times, from a different fixed seed each: plainly,
 * beside other threads, and short of memory. RunStorm lets the environment replace seed and
 * duration, alike for the three tests.
 */
#include "tests/storm/posix/MStorm.h"

#include <gtest/gtest.h>

#include <iostream>

namespace {

// To search further: STORM_SECONDS=300 STORM_SEED=7 build/native/test_storm, and the same in build/threads.
void RunStorm(MStorm::Setup setup)
{
    if (const char* seed = std::getenv("STORM_SEED"))
        setup.seed = std::atoi(seed);
    if (const char* seconds = std::getenv("STORM_SECONDS"))
        setup.seconds = std::atoi(seconds);
    MStorm storm(setup);
    storm.Run();
    // A run without a duration prints no report.
    if (setup.seconds > 0)
        storm.Report(std::cout);
}

} // namespace

TEST(Storm, EditorsStandAnyUse)
{
    RunStorm({ .seed = 1, .steps = 150 });
}

TEST(Storm, EditorsStandAnyUseWhileOtherThreadsPlayAndLoad)
{
    RunStorm({ .seed = 2, .steps = 100, .hasThreads = true });
}

TEST(Storm, EditorsStandAnyUseWhileMemoryRunsOut)
{
    RunStorm({ .seed = 3, .steps = 150, .isShortOfMemory = true });
}
