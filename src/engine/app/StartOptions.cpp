#include "engine/app/StartOptions.h"

#include <getopt.h>

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <sstream>

namespace Engine {
namespace {

constexpr const char* kHelp = R"(Opens the town.

  --size 1366x768      of the window, or of the pictures
  --notch 60           covers so much of both ends of the screen
  --scene street       the room to begin in
  --seconds 10         closes after this time
  --pictures 0.5,2     keeps pictures of these moments, in seconds
  --folder pictures    where the pictures go
  --script FILE        plays the steps in the file, and closes
  --device FOLDER      where saves and preferences are
  --app karrow.farm    plays this app of the series, beside others on the same device
  --hub                plays the app that keeps the saves of all others
  --list-index 1       the app's place in the list of SharingInfo; otherwise found by its identifier
  --ads                with advertisements; "--ads late", failing, unseen, silent or threads: they misbehave
  --age STATUS         what parents have said, such as SUPERVISED_APPROVAL_PENDING
  --afresh             every room as content describes it; what was saved is left alone
  --test-panel         adds the developers' panel, in a folder that is gone afterwards unless --device names one
  --log                prints all that the town notes, not only problems
  --start-time         prints the time to the first picture
)";

bool ReadSize(const std::string& text, Vector2Int& size) {
    char rest = 0;
    return std::sscanf(text.c_str(), "%dx%d%c", &size.x, &size.y, &rest) == 2 && size.x > 0 && size.y > 0 &&
           size.x <= 8192 && size.y <= 8192;
}

/// Moments and lengths of time, in order.
bool ReadNumbers(const std::string& text, std::vector<float>& numbers) {
    std::istringstream stream(text);
    char comma = ',';
    for (float number; comma == ',' && stream >> number; comma = 0, stream >> comma) numbers.push_back(number);
    std::sort(numbers.begin(), numbers.end());
    return stream.eof() && comma == 0 && numbers[0] >= 0;
}

bool ReadCount(const std::string& text, int& count) {
    const char* end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, count);
    return error == std::errc() && rest == end && count >= 0;
}

}  // namespace

std::optional<StartOptions> StartOptions::Read(int count, char** words) {
    static constexpr option kOptions[] = {{"size", required_argument, nullptr, 's'},
                                          {"scene", required_argument, nullptr, 'r'},
                                          {"notch", required_argument, nullptr, 'n'},
                                          {"seconds", required_argument, nullptr, 't'},
                                          {"pictures", required_argument, nullptr, 'p'},
                                          {"folder", required_argument, nullptr, 'f'},
                                          {"script", required_argument, nullptr, 'x'},
                                          {"device", required_argument, nullptr, 'd'},
                                          {"start-time", no_argument, nullptr, 'm'},
                                          {"bake-list", required_argument, nullptr, 'b'},
                                          {"app", required_argument, nullptr, 'i'},
                                          {"hub", no_argument, nullptr, 'u'},
                                          {"list-index", required_argument, nullptr, 'c'},
                                          {"ads", optional_argument, nullptr, 'v'},
                                          {"age", required_argument, nullptr, 'g'},
                                          {"afresh", no_argument, nullptr, 'a'},
                                          {"test-panel", no_argument, nullptr, 'e'},
                                          {"log", no_argument, nullptr, 'l'},
                                          {"help", no_argument, nullptr, 'h'},
                                          {nullptr, 0, nullptr, 0}};
    StartOptions options;
    optind = 0;  // reads from the beginning, however often it is called
    for (int letter; (letter = getopt_long(count, words, "", kOptions, nullptr)) != -1;) {
        const std::string value = optarg ? optarg : "";
        std::vector<float> numbers;
        bool isUnderstood = true;
        switch (letter) {
            case 's':
                isUnderstood = ReadSize(value, options.size);
                break;
            case 'n':
                isUnderstood = ReadCount(value, options.notch);
                break;
            case 'r':
                isUnderstood = !value.empty();
                options.scene = value;
                break;
            case 't':
                isUnderstood = ReadNumbers(value, numbers) && numbers.size() == 1;
                if (isUnderstood) options.seconds = numbers[0];
                break;
            case 'p':
                isUnderstood = ReadNumbers(value, options.pictures);
                break;
            case 'f':
                options.pictureFolder = value;
                break;
            case 'x':
                isUnderstood = !value.empty();
                options.script = value;
                break;
            case 'l':
                options.isTalkative = true;
                break;
            case 'a':
                options.isAfresh = true;
                break;
            case 'e':
                options.hasTestPanel = true;
                break;
            case 'i':
                // It becomes the name of a folder.
                isUnderstood = !value.empty() && value.find('/') == std::string::npos && value[0] != '.';
                options.app = value;
                break;
            case 'u':
                options.isHub = true;
                break;
            case 'v':
                options.ads = value;
                if (value.empty() && optind < count && words[optind][0] != '-') options.ads = words[optind++];
                break;
            case 'g':
                options.age = value;
                break;
            case 'c':
                isUnderstood = ReadCount(value, options.listIndex.emplace());
                break;
            case 'd':
                isUnderstood = !value.empty();
                options.deviceFolder = value;
                break;
            case 'b':
                options.bakedList = value;
                break;
            case 'm':
                options.tellsStartTime = true;
                break;
            case 'h':
                std::fputs(kHelp, stdout);
                std::exit(EXIT_SUCCESS);
            default:
                isUnderstood = false;
        }
        if (isUnderstood) continue;
        if (letter != '?') std::fprintf(stderr, "\"%s\" can't be understood here\n", value.c_str());
        std::fputs(kHelp, stderr);
        return std::nullopt;
    }
    if (optind < count) {
        std::fprintf(stderr,
                     "\"%s\" can't be understood: a room to begin in is chosen with --scene, as in --scene street\n",
                     words[optind]);
        return std::nullopt;
    }
    if (options.isAfresh && !options.deviceFolder.empty())
        std::fprintf(stderr, "--afresh begins in a folder of its own: %s is left alone\n",
                     options.deviceFolder.c_str());
    if (options.isHub && !options.app.empty())
        std::fprintf(stderr, "--hub is an app of its own: %s is not opened\n", options.app.c_str());
    return options;
}

}  // namespace Engine
