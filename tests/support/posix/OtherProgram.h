#pragma once

#include "core/MGuard.h"

#include <sys/wait.h>
#include <unistd.h>

// Runs the body as another program, which succeeds when it raises nothing and returns true.
template <typename Body>
pid_t Start(Body&& body)
{
    const pid_t child = fork();
    if (child == 0)
        _exit(MGuard("child", false, body) ? 0 : 1);
    return child;
}

inline bool Succeeds(pid_t child)
{
    int status = -1;
    waitpid(child, &status, 0);
    return status == 0;
}
