/*
 * Collects the names that calls into Java look up at run time, for reading the launch intent,
 * checking notification permission and driving the vibrator, along with two integers for audio
 * attributes. The names are compile-time constants, except for the host activity class, which is
 * read from Settings on each call. The compiler cannot check them against Java, so a misspelt name
 * still builds and shows up when the lookup fails.
 */
#pragma once

#include <string>

#include "game/foundation/Settings.h"

// Names by which the bridge to Android finds classes, methods and fields.

namespace Constants::AndroidKeys {
// The class whose currentActivity is the running activity
inline const std::string& HOST_PLAYER() { return Settings::Text("android_player_class"); }
inline constexpr auto CURRENT_ACTIVITY = "currentActivity";
inline constexpr auto GET_INTENT = "getIntent";
inline constexpr auto GET_STRING_EXTRA = "getStringExtra";
inline constexpr auto GET_INT_EXTRA = "getIntExtra";
inline constexpr auto GET_LONG_EXTRA = "getLongExtra";
inline constexpr auto GET_APPLICATION_CONTEXT = "getApplicationContext";
inline constexpr auto GET_SYSTEM_SERVICE = "getSystemService";
inline constexpr auto PUT_EXTRA = "putExtra";
inline constexpr auto FROM = "from";
inline constexpr auto NOTIFICATION_MANAGER_COMPAT = "androidx.core.app.NotificationManagerCompat";
inline constexpr auto ARE_NOTIFICATIONS_ENABLED = "areNotificationsEnabled";
inline constexpr auto POST_NOTIFICATION_PERMISSION = "android.permission.POST_NOTIFICATIONS";
inline constexpr auto HAS_AMPLITUDE_CONTROL = "hasAmplitudeControl";
inline constexpr auto VIBRATOR = "vibrator";
inline constexpr auto VIBRATION_EFFECT = "android.os.VibrationEffect";
// The dollar sign is how Java's binary names mark a nested class; with a dot the lookup would not
// find Builder.
inline constexpr auto AUDIO_ATTRIBUTES_BUILDER = "android.media.AudioAttributes$Builder";
inline constexpr auto CREATE_ONE_SHOT = "createOneShot";
// Java names are case sensitive, and this method has a small f, unlike the constant's WAVE_FORM.
inline constexpr auto CREATE_WAVE_FORM = "createWaveform";
inline constexpr auto VIBRATE = "vibrate";
inline constexpr auto SET_USAGE = "setUsage";
inline constexpr auto SET_CONTENT_TYPE = "setContentType";
inline constexpr auto BUILD = "build";
// the game's own class that knows whether the device may vibrate
inline constexpr auto HAPTIC_UTILS = "com.hollowmint.hapticutils.DNDHelper";
inline constexpr auto IS_DND_ON = "isDndOn";
inline constexpr auto IS_SILENT_MODE_ON = "isSilentModeOn";
inline constexpr auto IS_VIBRATE_ALLOWED = "isVibrateAllowed";
inline constexpr auto GAME_USAGE = 5;
inline constexpr auto SONIFICATION_CONTENT = 4;
}
