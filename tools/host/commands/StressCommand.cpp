/*
 * Runs many plugin instances at once and fails if state calls make blocks late, saves silence
 * blocks, or references remain after closing. Audio threads process fixed shares of the instances,
 * one more thread saves and loads random ones, and the calling thread serves windows and disturbs
 * others. They share the end flag, the first failure under a mutex and the atomic that marks the
 * current state call. Run joins all threads before it adds up their tallies; Close comes after
 * that and counts what is left.
 */
#include "tools/host/Machine.h"
#include "tools/host/Stopwatch.h"
#include "tools/host/commands/Command.h"
#include "tools/host/commands/Selection.h"
#include "tools/host/commands/StressInstance.h"

#include <chrono>
#include <iomanip>
#include <numeric>
#include <stdexcept>
#include <thread>

namespace host {

namespace {

// All instances and the threads that work on them.
class Stress {
public:
    // The instances take the formats in turn: with two formats, numbers 0, 2 and 4 get the first.
    // They all get the same stateCall, so each can see a call on another.
    Stress(const PluginLibrary& library, const std::vector<Format>& formats, int count, unsigned seed)
        : random(seed)
    {
        for (int i = 0; i < count; ++i)
            instances.push_back(
                std::make_unique<StressInstance>(library, formats[i % formats.size()], random(), stateCall));
    }

    void Run(double seconds, int audioThreads);
    int Close();

    // The results are plain members without a lock. They may be read once Run has joined its
    // threads.
    StressTally tally;
    int made = 0;
    long long saves = 0;
    double saveTime = 0, slowestSave = 0;
    std::size_t memoryEarly = 0, memoryLate = 0;

private:
    using Clock = std::chrono::steady_clock;

    template <typename Work>
    void StartThread(Work work);

    std::mt19937 random;
    // Declared before the instances, which use it, so that it is destroyed after them.
    std::atomic<StressTally::During> stateCall = StressTally::other;
    std::vector<std::unique_ptr<StressInstance>> instances;
    std::vector<std::thread> threads;
    std::atomic<bool> end = false;
    std::mutex failing;
    std::exception_ptr failure;
};

// The first failure of any thread ends them all.
template <typename Work>
void Stress::StartThread(Work work)
{
    threads.emplace_back([this, work = std::move(work)]() mutable {
        try {
            // The flag is looked at between two calls of the work, so a thread ends after its
            // current round and sleep.
            while (!end)
                work();
        } catch (...) {
            // An exception that left the thread would end the whole program. It is kept here, and
            // Run rethrows it on the calling thread.
            const std::scoped_lock lock(failing);
            if (!failure)
                failure = std::current_exception();
            end = true;
        }
    });
}

void Stress::Run(double seconds, int audioThreads)
{
    // Each thread runs its share of the instances, round after round, at the speed of the sound.
    std::vector<StressTally> tallies(audioThreads);
    // The seeds are drawn on the calling thread and every thread gets a generator of its own, so
    // none is shared. Each also writes to its own tally, which needs no lock.
    for (int thread = 0; thread < audioThreads; ++thread)
        StartThread([this, thread, audioThreads, &tally = tallies[thread], due = Clock::now(),
                        random = std::mt19937(random())]() mutable {
            // A round is from 2 to 11 ms of sound.
            const double round = 0.002 + random() % 10 * 0.001;
            // With 16 instances and 4 threads, thread 1 takes 1, 5, 9 and 13. No instance belongs
            // to two audio threads, and a thread beyond the number of instances just sleeps.
            for (std::size_t i = thread; i < instances.size(); i += audioThreads)
                instances[i]->RunSound(round, tally);
            // A thread that has fallen behind goes on from the present moment and doesn't hurry
            // through the missed rounds.
            due = std::max(Clock::now(), due + std::chrono::microseconds(std::llround(round * 1e6)));
            std::this_thread::sleep_until(due);
        });
    StartThread([this, random = std::mt19937(random())]() mutable {
        const double time = instances[random() % instances.size()]->SaveAndLoad();
        // This one thread alone updates the save figures, so plain variables are enough.
        ++saves;
        saveTime += time;
        slowestSave = std::max(slowestSave, time);
        std::this_thread::sleep_for(std::chrono::milliseconds(random() % 2));
    });

    const Stopwatch watch;
    while (!end && watch.Seconds() < seconds) {
        machine::ServeWindows();
        // An exception must not leave before the join below: destroying a thread that can still be
        // joined ends the program, and the audio threads write to tallies in this function.
        try {
            instances[random() % instances.size()]->Disturb();
        } catch (...) {
            const std::scoped_lock lock(failing);
            failure = std::current_exception();
            break;
        }
        // Zero means not measured yet. The first reading comes after a fifth of the time, after 2
        // s of 10, so that growth from then to the end can be seen.
        if (!memoryEarly && watch.Seconds() > seconds / 5)
            memoryEarly = machine::MemoryInUse();
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    memoryLate = machine::MemoryInUse();
    end = true;
    for (std::thread& thread : threads)
        thread.join();
    if (failure)
        std::rethrow_exception(failure);
    for (const StressTally& part : tallies)
        tally.Add(part);
}

int Stress::Close()
{
    int left = 0;
    for (const auto& instance : instances) {
        // The count of made instances is taken before the instance is closed.
        made += instance->CountMade();
        left += instance->Close();
    }
    // Destroying them here lets RunStress measure the memory without instances while the library
    // is still loaded.
    instances.clear();
    return left;
}

} // namespace

static double Megabytes(std::size_t bytes)
{
    return static_cast<double>(bytes) / 1e6;
}

static void RunStress(const Arguments& arguments, std::ostream& out)
{
    const Selection selection(arguments);
    const int count = arguments.Whole("--instances", 16, 1, 10000);
    const double seconds = arguments.Number("--seconds", 10, 0.1, 1e6);
    const PluginLibrary library(selection.file);
    // Measured with the library object already there, so the difference from later readings comes
    // from the instances and the run.
    const std::size_t memoryBefore = machine::MemoryInUse();

    Stress stress(library, selection.formats, count, arguments.Whole("--seed", 1, 0, 1'000'000'000));
    stress.Run(seconds, arguments.Whole("--threads", 4, 1, 64));
    const int left = stress.Close();
    const std::size_t memoryAfter = machine::MemoryInUse();

    out << count << " instances for " << seconds << " s\n  " << std::left << std::setw(24) << "" << std::right
        << std::setw(10) << "blocks" << std::setw(8) << "late" << std::setw(8) << "silent" << std::setw(14)
        << "slowest (ms)"
        << "\n"
        << std::fixed << std::setprecision(3);
    // The titles match the tally's counts by position, so both need the same order and length.
    constexpr const char* titles[]{ "no state call", "its state being saved", "its state being loaded",
        "another's being saved", "another's being loaded" };
    for (std::size_t i = 0; i < stress.tally.counts.size(); ++i) {
        const StressTally::Count& row = stress.tally.counts[i];
        out << "  " << std::left << std::setw(24) << titles[i] << std::right << std::setw(10) << row.blocks
            << std::setw(8) << row.late << std::setw(8) << row.silent << std::setw(14) << row.slowest * 1000 << "\n";
    }
    out << "  " << stress.saves << " saves, "
        << stress.saveTime / static_cast<double>(std::max(1LL, stress.saves)) * 1000 << " ms each, the slowest "
        << stress.slowestSave * 1000 << " ms\n"
        << std::setprecision(1) << "  memory: " << Megabytes(memoryBefore) << " MB without instances, "
        << Megabytes(stress.memoryEarly) << " MB early, " << Megabytes(stress.memoryLate) << " MB at the end, "
        << Megabytes(memoryAfter) << " MB after closing them\n"
        << std::defaultfloat;

    // Lateness counts for saving and loading alike, but silence for saving alone. Silent blocks
    // during a load show in the table without failing the run.
    const long long late = stress.tally.Caused(StressTally::saving, &StressTally::Count::late)
        + stress.tally.Caused(StressTally::loading, &StressTally::Count::late);
    const long long silenced = stress.tally.Caused(StressTally::saving, &StressTally::Count::silent);
    out << "  because of a state call " << late << " blocks were late; saves silenced " << silenced << "\n  "
        << stress.made << " instances were made and closed; " << left << " references to them are left\n";
    // Thrown after the report, so the figures are printed for a failed run too.
    if (late || silenced || left)
        throw std::runtime_error("The plugin doesn't stand the stress.");
}

static constexpr Arguments::Option options[]{
    Selection::formatOption,
    { "--instances", "COUNT", "how many plugins run at once, 16 by default, the formats in turn" },
    { "--seconds", "SECONDS", "how long, 10 by default" },
    { "--threads", "COUNT", "audio threads, 4 by default" },
    { "--seed", "NUMBER", "another course of events" },
};

const Command stressCommand{ "stress", "runs many instances with random blocks, rates, changes and state calls",
    options, RunStress };

} // namespace host
