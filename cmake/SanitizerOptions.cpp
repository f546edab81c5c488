// Linked into every program when the sanitizers are on.

extern "C" {

/// Libraries stay loaded until the report, so that it can name them.
int dlclose(void*) {
    return 0;
}

const char* __asan_default_options();
const char* __asan_default_options() {
    // The search for leaks would otherwise follow what threads that have ended kept for unloaded drivers.
    return "intercept_tls_get_addr=0";
}

const char* __lsan_default_suppressions();
const char* __lsan_default_suppressions() {
    // Graphics drivers and the message bus keep a little memory for the life of the program, which is not
    // ours to give back.
    return "leak:_dri.so\n"
           "leak:libgallium\n"
           "leak:libEGL\n"
           "leak:libGL\n"
           "leak:libdbus\n"
           // Its font patterns hold distances in place of addresses: what they own looks lost.
           "leak:libfontconfig\n";
}

const char* __tsan_default_options();
const char* __tsan_default_options() {
    return "die_after_fork=0";  // tests pull the plug of another process
}

const char* __tsan_default_suppressions();
const char* __tsan_default_suppressions() {
    // The sanitizer sees what these libraries touch, but not by which locks and atomics they hand it from
    // thread to thread. Only their own accesses are left out: what they call in the game is watched.
    return "called_from_lib:libfontconfig.so\n"  // Pango looks for fonts on a thread of its own
           "called_from_lib:libglib-2.0.so\n"
           "called_from_lib:libpangoft2-1.0.so\n"
           "called_from_lib:swrast_dri.so\n"  // draws in threads when there is no graphics card
           // Its list of methods is made by the first request.
           "called_from_lib:libcpp-httplib.so\n";
}

}  // extern "C"
