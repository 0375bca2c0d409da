/*
 * Plays many plugin instances for a long time on one sound thread, while the main thread opens,
 * uses and closes their editors. Run starts the thread and drives TakeStep from the message loop,
 * a gesture every quarter of a second; ten times over the run it closes all editors and notes what
 * the process uses. Play times the blocks and tallies them by whether an editor was shown. Judge
 * has to come after Run, because it compares the notes and reads the tallies that the sound thread
 * has left.
 */
#include "tools/host/Machine.h"
#include "tools/host/Stopwatch.h"
#include "tools/host/commands/Command.h"
#include "tools/host/commands/EditorWindow.h"
#include "tools/host/commands/Selection.h"
#include "tools/host/sound/Signal.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <deque>
#include <iomanip>
#include <stdexcept>
#include <thread>

namespace host {

namespace {

// Those that give the plugin work, and silence nothing.
bool IsAutomated(const std::string& name)
{
    // Looks for the words anywhere in the name, with case: "Band 1 Frequency" matches through
    // "Freq".
    return std::ranges::any_of(std::array{ "Enable", "Freq", "Gain", "Dynamics" },
        [&](const char* word) { return name.find(word) != std::string::npos; });
}

// A song that plays for long, while its editors are opened, used a little and closed.
class Endurance {
public:
    Endurance(const PluginLibrary& library, const std::vector<Format>& formats, int count);

    void Run(double seconds, std::ostream& out);
    // Raises when blocks were lost, or something has piled up.
    void Judge(std::ostream& out) const;

private:
    static constexpr Setup setup{ .largestBlock = 256 };
    // How long a block sounds, which is also the limit for being late: at a rate of 48000, 256
    // frames last 5.3 ms.
    static constexpr double blockSeconds = setup.largestBlock / setup.rate;
    static constexpr int periods = 10;
    static constexpr std::size_t maximalOpen = 3;

    struct Track {
        std::unique_ptr<Plugin> plugin;
        std::vector<std::uint32_t> parameters;
        std::optional<EditorWindow> window;
        std::atomic<bool> isShown = false; // from before its editor opens until that has closed
    };
    // Written by the sound thread alone and read by Judge once that thread has been joined, so it
    // needs no lock.
    struct Tally {
        long long blocks = 0, late = 0, silent = 0;
        double spent = 0, slowest = 0;
    };

    void Play(const std::stop_token& stop);
    void TakeStep();
    void CloseOldest();
    void ReportUse(double time, std::ostream& out);

    // A deque, because tracks can't be moved and shown holds pointers to them; adding at its end
    // leaves the others in place.
    std::deque<Track> tracks;
    // In the order of opening: the front is closed next, the back is the one that the gestures go
    // to.
    std::deque<Track*> shown;
    std::mt19937 random;
    Point spot;
    int step = 0, openings = 0;
    std::vector<machine::Use> uses;
    // A busy machine holds up all plugins alike, an editor only its own.
    Tally withEditor, withoutEditor;
    std::atomic<long long> lateBlocks = 0; // so far, for the main thread
};

Endurance::Endurance(const PluginLibrary& library, const std::vector<Format>& formats, int count)
{
    for (int i = 0; i < count; ++i) {
        Track& track = tracks.emplace_back();
        // The formats take turns: five instances of two formats give three of the first and two of
        // the second.
        track.plugin = library.Create(formats[i % formats.size()]);
        for (int index = 0; index < track.plugin->CountParameters(); ++index)
            if (const Parameter parameter = track.plugin->GetParameter(index); IsAutomated(parameter.name))
                track.parameters.push_back(parameter.id);
        track.plugin->Start(setup);
        track.window.emplace(*track.plugin);
    }
}

void Endurance::Play(const std::stop_token& stop)
{
    machine::MakeThreadUrgent();
    // The first plugin's layout sizes the buffers that all tracks share, so the plugins must have
    // the same channels.
    const Layout layout = tracks.front().plugin->GetLayout();
    Sound noise = Signal::Generate("noise:0.1", static_cast<int>(setup.rate), setup.largestBlock);
    Sound output(static_cast<int>(setup.rate), layout.output, setup.largestBlock);
    Block block;
    block.frames = setup.largestBlock;
    block.input.assign(layout.input, noise.channels.front().data());
    for (std::vector<float>& channel : output.channels)
        block.output.push_back(channel.data());
    // At most one change goes into a block, so adding it in the loop allocates nothing.
    block.changes.reserve(1);

    // Seeded by default, so each run draws the same sequence of numbers.
    std::mt19937 automation;
    for (const Stopwatch watch; !stop.stop_requested();) {
        const double due = watch.Seconds() + blockSeconds;
        for (Track& track : tracks) {
            // Removes the change of the track before; about one block in twenty then gets a new
            // one, with a value from 0 to 0.99.
            block.changes.clear();
            if (!track.parameters.empty() && automation() % 20 == 0)
                block.changes.push_back(
                    { 0, track.parameters[automation() % track.parameters.size()], automation() % 100 / 100.0 });
            const bool wasShown = track.isShown;
            track.plugin->Process(block);
            // The flag is read before and after the block, so a block during which an editor
            // begins to open or finishes closing counts as one with an editor.
            Tally& tally = wasShown || track.isShown ? withEditor : withoutEditor;
            ++tally.blocks;
            tally.late += block.seconds > blockSeconds;
            tally.silent += std::ranges::count(output.channels.front(), 0.0f) == block.frames;
            tally.spent += block.seconds;
            tally.slowest = std::max(tally.slowest, block.seconds);
        }
        // Copies the sum into an atomic once a round, as the main thread may not read the tallies
        // while they are being written.
        lateBlocks = withEditor.late + withoutEditor.late;
        // When the round took longer than a block, the time left is negative and the sleep ends at
        // once. The next round counts from its own start, so a delay isn't carried on.
        std::this_thread::sleep_for(std::chrono::duration<double>(due - watch.Seconds()));
    }
}

// So few gestures that they open windows, and yet reach no command in them that touches the user's files.
void Endurance::TakeStep()
{
    using desktop::Button;
    using desktop::Move;
    // Six steps make one cycle: open, double-click, begin a drag, end it, right-click, save the
    // state. At a quarter of a second each, an editor opens about every 1.5 seconds.
    switch (step++ % 6) {
    case 0: {
        // With ten tracks, the fourth opening closes the first editor. With a single track the
        // limit is one, so its editor is closed before it opens again.
        if (shown.size() == std::min(maximalOpen, tracks.size()))
            CloseOldest();
        Track* track = &tracks[openings++ % tracks.size()];
        // Set before Open, so that blocks held up by the opening itself are counted with the
        // editor.
        track->isShown = true;
        shown.push_back(track);
        track->window->Open();
        const Size size = track->window->GetSize();
        // Keeps away from the edges: an extent of 400 gives 80 to 360. The added 1 also keeps the
        // divisor above zero.
        const auto within = [&](int extent) { return extent / 5 + static_cast<int>(random() % (extent * 7 / 10 + 1)); };
        spot = EditorWindow::ToScreen({ within(size.width), within(size.height) });
        break;
    }
    case 1:
        desktop::Click(spot);
        desktop::Click(spot);
        break;
    case 2:
        desktop::MoveButton(Button::left, Move::down);
        desktop::MoveMouseBy({ 7, -7 });
        break;
    case 3:
        desktop::MoveButton(Button::left, Move::up);
        break;
    case 4:
        // The drag has moved the mouse by 7, -7, and this click goes to where it ended.
        desktop::Click(spot + Point{ 7, -7 }, Button::right);
        break;
    default:
        shown.back()->plugin->SaveState();
    }
}

void Endurance::CloseOldest()
{
    shown.front()->window->Close();
    // Cleared only after the window has closed, so that blocks during the closing still count with
    // the editor.
    shown.front()->isShown = false;
    shown.pop_front();
}

void Endurance::ReportUse(double time, std::ostream& out)
{
    const machine::Use use = uses.emplace_back(machine::CountUse());
    out << std::setw(9) << std::lround(time) << std::setw(9) << openings << std::setw(9) << use.memory / 1'000'000
        << std::setw(9) << use.windows << std::setw(9) << use.userObjects << std::setw(9) << use.gdiObjects
        << std::setw(9) << use.handles << std::setw(9) << use.threads << std::setw(9) << lateBlocks << std::endl;
}

void Endurance::Run(double seconds, std::ostream& out)
{
    constexpr double pause = 0.25;
    out << "  seconds   opened       MB  windows     user      GDI  handles  threads     late\n";
    std::exception_ptr failure;
    // An exception that left the thread would end the program, so it is kept and raised again on
    // the main thread after the join.
    std::jthread sound([&](const std::stop_token& stop) {
        try {
            Play(stop);
        } catch (...) {
            failure = std::current_exception();
        }
    });
    const Stopwatch watch;
    for (int period = 1; period <= periods; ++period) {
        // Editors are closed from inside, or a dialog that is open would never end.
        double next = 0;
        desktop::Serve([&] {
            if (watch.Seconds() < next)
                return true;
            for (Track* track : shown)
                track->window->Idle();
            // A period ends only between two cycles, when no button is held down. Of 120 seconds,
            // the first ends at 12 or shortly after.
            if (step % 6 == 0 && watch.Seconds() >= seconds * period / periods) {
                // With all editors closed, the counts of different periods can be compared.
                while (!shown.empty())
                    CloseOldest();
                return false;
            }
            TakeStep();
            next = watch.Seconds() + pause;
            return true;
        });
        // Handles the messages that the closing has left before anything is counted.
        machine::ServeWindows();
        ReportUse(watch.Seconds(), out);
    }
    // The sound thread must have ended before the plugins are stopped below, as it still calls
    // Process until then.
    sound.request_stop();
    sound.join();
    if (failure)
        std::rethrow_exception(failure);
    for (Track& track : tracks)
        track.plugin->Stop();
}

void Endurance::Judge(std::ostream& out) const
{
    for (const auto& [title, tally] : { std::pair{ "open", withEditor }, std::pair{ "closed", withoutEditor } })
        out << "  editor " << title << ": " << tally.blocks << " blocks, " << tally.late << " late, " << tally.silent
            << " silent; " << tally.spent / static_cast<double>(std::max(1LL, tally.blocks)) * 1000
            << " ms each, the slowest " << tally.slowest * 1000 << " ms of " << blockSeconds * 1000 << "\n";
    if (withEditor.silent + withoutEditor.silent > 0)
        throw std::runtime_error("Blocks were silent.");

    // Editors stay when they are closed. In a run that is long enough, all have been made by half-time.
    constexpr int slack = 8;
    // Of ten notes, the fifth is compared with the tenth.
    const machine::Use &half = uses[periods / 2 - 1], &end = uses.back();
    // Editors open in turn, so with three openings per track each one has opened before half-time.
    // Ten tracks need 30 openings, some 45 seconds; a shorter run isn't judged for what piles up.
    if (openings < 3 * std::ssize(tracks))
        return;
    // Windows may not grow at all and memory by a quarter, from 400 MB to 500 at most; the other
    // counts have the slack.
    if (end.windows > half.windows || end.threads > half.threads + slack || end.handles > half.handles + slack
        || end.userObjects > half.userObjects + slack || end.gdiObjects > half.gdiObjects + slack
        || end.memory > half.memory * 5 / 4)
        throw std::runtime_error("Something piles up.");
}

} // namespace

static void Endure(const Arguments& arguments, std::ostream& out)
{
    const Selection selection(arguments);
    const PluginLibrary library(selection.file);
    Endurance endurance(library, selection.formats, arguments.Whole("--instances", 10, 1, 1000));
    endurance.Run(arguments.Number("--seconds", 120, 1, 1e6), out);
    endurance.Judge(out);
}

static constexpr Arguments::Option options[]{
    Selection::formatOption,
    { "--instances", "COUNT", "how many plugins play, 10 by default, the formats in turn" },
    { "--seconds", "SECONDS", "how long, 120 by default" },
};

const Command endureCommand{ "endure", "plays for long while editors open and close, and counts what piles up", options,
    Endure };

} // namespace host
