#include "ChildProcess.h"

#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>
#include <filesystem>

ChildProcess::ChildProcess(const std::string& test, const std::map<std::string, std::string>& environment) {
    int input[2], output[2];
    if (pipe2(input, O_CLOEXEC) != 0 || pipe2(output, O_CLOEXEC) != 0) return;
    for (const auto& [name, value] : environment) setenv(name.c_str(), value.c_str(), 1);
    unsetenv("GTEST_TOTAL_SHARDS");
    unsetenv("GTEST_SHARD_INDEX");
    signal(SIGPIPE, SIG_IGN);  // a child that was killed reads nothing
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, input[0], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
    std::string program = std::filesystem::read_symlink("/proc/self/exe").string();
    std::string filter = "--gtest_filter=" + test;
    std::string all = "--gtest_also_run_disabled_tests";
    char* arguments[] = {program.data(), filter.data(), all.data(), nullptr};
    if (posix_spawn(&_process, program.c_str(), &actions, nullptr, arguments, environ) != 0) _process = -1;
    posix_spawn_file_actions_destroy(&actions);
    close(input[0]);
    close(output[1]);
    _input = input[1];
    _output = output[0];
}

std::optional<std::string> ChildProcess::ReadLine() {
    constexpr int kPatience = 180000;
    std::string line;
    pollfd output{_output, POLLIN, 0};
    for (char letter = 0;; line += letter) {
        if (poll(&output, 1, kPatience) != 1 || read(_output, &letter, 1) != 1) return std::nullopt;
        if (letter == '\n') return line;
    }
}

std::string ChildProcess::WaitForPlay() {
    std::string said = "It says: ";
    while (const std::optional<std::string> line = ReadLine()) {
        if (line->ends_with("playing")) return {};
        said += *line + "\n";
    }
    return said;
}

void ChildProcess::WriteLine(const std::string& line) const {
    const std::string text = line + "\n";
    // One that was killed is noticed by its silence.
    if (write(_input, text.data(), text.size()) < 0) return;
}

void ChildProcess::Halt() const {
    if (_process > 0) kill(_process, SIGSTOP);
}
void ChildProcess::GoOn() const {
    if (_process > 0) kill(_process, SIGCONT);
}

void ChildProcess::Kill() {
    if (_process <= 0) return;
    kill(_process, SIGKILL);
    waitpid(_process, nullptr, 0);
    close(_input);
    close(_output);
    _process = -1;
}
