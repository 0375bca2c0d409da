/*
 * Processes 100 blocks in a forked child under seccomp's strict mode, and the parent reads from
 * the exit status whether the child got through.
 */
#include "../TestPlugin.h"

#include <gtest/gtest.h>

#include <linux/seccomp.h>
#include <sys/prctl.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

// The system ends a process in strict mode as soon as it asks for anything but its own end.
TEST(AudioPlugin, TheSteadyStateCallsNoSystem)
{
#ifdef __SANITIZE_THREAD__
    GTEST_SKIP() << "ThreadSanitizer calls the system itself";
#endif
    TestPlugin plugin;
    TestParameter moving;
    plugin.AddAutomationAdapter(moving);
    plugin.IndexAutomationAdapters();
    plugin.settings.upsamplingFactor = 2;
    plugin.settings.autoGain = true;
    plugin.InitProcessing();
    // Memory and plugin are set up before the fork, as allocating in strict mode could need a
    // system call.
    std::vector<float> buffer(1024);
    float* channels[maximalChannels] = { buffer.data(), buffer.data() };

    const pid_t child = fork();
    ASSERT_GE(child, 0);
    if (child == 0) {
        if (prctl(PR_SET_SECCOMP, SECCOMP_MODE_STRICT) != 0)
            _exit(1);
        for (int block = 0; block < 100; ++block) {
            // Alternates between 0 and 1, so from the second block on the value has to move.
            plugin.SetParameter(0, block % 2);
            plugin.ProcessAudio(channels, channels, 1024, true);
        }
        // The `_exit` of glibc uses exit_group, which strict mode forbids, so the plain exit call
        // is made directly.
        syscall(SYS_exit, 0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    if (WIFEXITED(status) && WEXITSTATUS(status) == 1)
        GTEST_SKIP() << "this system has no strict mode";
    EXPECT_TRUE(WIFEXITED(status)) << "ended by signal " << WTERMSIG(status);
}
