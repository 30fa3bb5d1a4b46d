namespace BRIOSoundProject;

/// <summary>The common effects by their number in the sheet; some of the numbers in their names were never given.</summary>
public enum Cue
{
    SE_001, SE_002, SE_003, SE_004, SE_006, SE_008, SE_009, SE_010, SE_011, SE_012, SE_013, SE_014,
    SE_015, SE_016, SE_017, SE_018, SE_019, SE_020, SE_021, SE_022, SE_023, SE_024, SE_025, SE_026,
    SE_027, SE_028, SE_029, SE_030, SE_031, SE_032, SE_033, SE_034, SE_035, SE_036, SE_037, SE_038,
    SE_039, SE_040, SE_041, SE_042, SE_043, SE_044, SE_045, SE_046, SE_047, SE_048, SE_049, SE_050,
    SE_051, SE_052, SE_053,
}

/// <summary>The common effects as plain numbers, for <see cref="BRIO.CommonSeManager.Play(int)"/>.</summary>
public static class S000_Common
{
    public const int
        SE_001 = 0, SE_002 = 1, SE_003 = 2, SE_004 = 3, SE_006 = 4, SE_008 = 5, SE_009 = 6, SE_010 = 7,
        SE_011 = 8, SE_012 = 9, SE_013 = 10, SE_014 = 11, SE_015 = 12, SE_016 = 13, SE_017 = 14, SE_018 = 15,
        SE_019 = 16, SE_020 = 17, SE_021 = 18, SE_022 = 19, SE_023 = 20, SE_024 = 21, SE_025 = 22, SE_026 = 23,
        SE_027 = 24, SE_028 = 25, SE_029 = 26, SE_030 = 27, SE_031 = 28, SE_032 = 29, SE_033 = 30, SE_034 = 31,
        SE_035 = 32, SE_036 = 33, SE_037 = 34, SE_038 = 35, SE_039 = 36, SE_040 = 37, SE_041 = 38, SE_042 = 39,
        SE_043 = 40, SE_044 = 41, SE_045 = 42, SE_046 = 43, SE_047 = 44, SE_048 = 45, SE_049 = 46, SE_050 = 47,
        SE_051 = 48, SE_052 = 49, SE_053 = 50;
}
