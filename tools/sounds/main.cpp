/*
 * Makes the music and the effects in parallel, saves each as a file, and writes their measured
 * levels to a list. Each thread returns its line of the list through a future, and `main` collects
 * these in the order of `files`, whichever is finished first.
 */
#include <cstdio>
#include <fstream>
#include <future>
#include <string>

#include "tools/sounds/Effects.h"
#include "tools/sounds/Music.h"

/// `sounds FOLDER` writes the game's sounds and a list of their levels.
int main(int argc, char** argv) {
    if (argc != 2) {
        std::fputs("usage: sounds FOLDER\n", stderr);
        return 2;
    }
    const std::filesystem::path folder = argv[1];
    std::filesystem::create_directories(folder / "music");

    std::vector<SoundFile> files{
        {"music/home.ogg", music::Home, 0},       {"music/market.ogg", music::Market, 0},
        {"music/loading.ogg", music::Loading, 0}, {"music/battle.ogg", music::Battle, 0},
        {"music/jig.ogg", music::Jig, 0},         {"music/boss.ogg", music::Boss, 0}};
    for (const SoundFile& effect : Effects()) files.push_back(effect);

    // Each file is made on a thread of its own, so that long pieces don't delay the others.
    std::vector<std::future<std::string>> lines;
    // The threads hold references to `files` and `folder`, so neither may change from here on. On
    // an early return, `lines` is destroyed first, and its futures wait for their threads.
    for (const SoundFile& file : files)
        lines.push_back(std::async(std::launch::async, [&file, &folder] {
            Track track = file.make();
            // A peak of 0 leaves the level alone, as for the music, which `Score::Finish` has
            // already scaled.
            if (file.peak > 0) track.SetPeak(file.peak);
            if (!track.Save(folder / file.name))
                throw std::runtime_error(std::string("can't write ") + file.name);
            const Track::Levels levels = track.Measure();
            char line[120];
            std::snprintf(line, sizeof line, "%-18s  %.3f  %.3f  %.4f  %.4f\n", file.name, levels.peak,
                          levels.rms, levels.seam, levels.greatestStep);
            return std::string(line);
        }));

    std::ofstream list(folder / "levels.txt");
    list << "sound               peak   rms    seam   greatest step\n";
    try {
        // `get` throws again here what a thread threw, so one failed file ends the program with 1.
        for (auto& line : lines) list << line.get();
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
    list.close();
    return list.good() ? 0 : 1;
}
